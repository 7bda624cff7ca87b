import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/components/IconButton';
import { Text } from '@/components/Text';
import { cornerRadius, shadowStyles, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { type DrawingEvent, hasCrossingLines, type OutlineDrawing } from './outlineDrawing';

interface Props {
  drawing: OutlineDrawing;
  draw: (event: DrawingEvent) => void;
}

/**
 * Message on the map while the user draws a pasture's outline: instructions, or an error if lines
 * of the outline cross.
 */
export function DrawingHint({ drawing, draw }: Props) {
  const t = useTranslate();
  const linesCross = hasCrossingLines(drawing);
  const message = linesCross ? 'LINES_CROSS' : drawing.hint;
  if (!message) return null;
  return (
    <View role="status" style={styles.hint}>
      <Text
        variant="caption"
        color={linesCross ? themeColors.errorText : themeColors.text}
        style={styles.words}
      >
        {t(message)}
      </Text>
      {!linesCross && (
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
    top: spacing.s,
    left: spacing.s,
    right: spacing.s,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: spacing.m,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
    ...shadowStyles.floating,
  },
  words: { flex: 1, paddingVertical: spacing.s },
});
