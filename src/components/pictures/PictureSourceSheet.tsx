import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { type PictureSource, picturePicker } from '@/platform/picturePicker';
import { Icon } from '../icons/Icon';
import { BottomSheet, type SheetProps } from '../sheets/BottomSheet';
import { runAfterSheetClosed } from '../sheets/sheetQueue';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';

const sources = [
  { source: 'camera', icon: 'camera', label: 'CAMERA' },
  { source: 'library', icon: 'gallery', label: 'LIBRARY' },
] as const;

/**
 * A sheet in which the user chooses between the camera and the photo library. On phones, the camera
 * or the photo library opens only after the sheet has closed.
 */
export function PictureSourceSheet({
  open,
  onClose,
  onChoose,
}: SheetProps & { onChoose: (source: PictureSource) => void }) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  return (
    <BottomSheet open={open} onClose={onClose} label={t('IMAGE_UPLOAD')} testID="image_modal">
      <View style={styles.sources}>
        {sources.map(({ source, icon, label }) => (
          <Touchable
            key={source}
            style={[styles.source, largeText && styles.autoWidth]}
            onPress={() => {
              const choose = () => onChoose(source);
              if (picturePicker.needsUserGesture) choose();
              else runAfterSheetClosed(choose);
              onClose('button');
            }}
          >
            <Icon name={icon} size={32} color={themeColors.link} />
            <Text variant="item">{t(label)}</Text>
          </Touchable>
        ))}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  sources: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.m, paddingBottom: spacing.m },
  source: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    alignItems: 'center',
    gap: spacing.s,
    padding: spacing.edge,
    borderRadius: cornerRadius.card,
    backgroundColor: themeColors.tinted,
  },
  // Buttons with large text wrap to another line if they don't fit.
  autoWidth: { flexBasis: 'auto' },
});
