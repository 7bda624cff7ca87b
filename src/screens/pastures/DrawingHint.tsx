import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/components/IconButton';
import { Text } from '@/components/Text';
import { radius, shadow, space, tone } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { type DrawingEvent, hasCrossingLines, type OutlineDrawing } from './outlineDrawing';

interface Props {
  drawing: OutlineDrawing;
  draw: (event: DrawingEvent) => void;
}

/** Over the map's upper edge: what is wrong with the outline, or how to draw. */
export function DrawingHint({ drawing, draw }: Props) {
  const t = useTranslate();
  const tangled = hasCrossingLines(drawing);
  const said = tangled ? 'LINES_CROSS' : drawing.hint;
  if (!said) return null;
  return (
    <View role="status" style={styles.hint}>
      <Text variant="caption" color={tangled ? tone.errorText : tone.text} style={styles.words}>
        {t(said)}
      </Text>
      {!tangled && (
        <IconButton
          icon="close"
          iconSize={20}
          label={t('CLOSE')}
          onPress={() => draw({ type: 'hideHint' })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  hint: {
    position: 'absolute',
    top: space.s,
    left: space.s,
    right: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.field,
    backgroundColor: tone.page,
    ...shadow.floating,
  },
  words: { flex: 1, paddingVertical: space.s },
});
