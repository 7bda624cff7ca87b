import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button } from '../Button';
import { FieldError } from '../fields/FieldFrame';
import { Icon } from '../icons/Icon';
import { ConfirmSheet } from '../sheets/ConfirmSheet';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';
import type { UploadState } from './createPictureUploader';
import { PictureSourceSheet } from './PictureSourceSheet';
import { fileNameOf, type useFormPictures } from './useFormPictures';

interface Props {
  pictures: ReturnType<typeof useFormPictures>;
  /** The state of the uploads, for a form that uploads its pictures before it is saved. */
  uploads?: UploadState & { retry: () => void };
  hint?: string;
}

/** A form field for pictures. `<PicturesField pictures={useFormPictures()} />` */
export function PicturesField({ pictures, uploads, hint }: Props) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  const [choosing, setChoosing] = useState(false);
  const failures = uploads?.failures ?? {};
  const failure = Object.values(failures)[0];
  return (
    <View style={styles.field}>
      <Text variant="item" role="heading">
        {t('UPLOAD_IMAGES')}
      </Text>
      <View style={styles.pictures}>
        {pictures.pictures.map((picture) => (
          <View key={picture.id} style={styles.tile}>
            <Image source={{ uri: picture.url }} style={styles.image} alt={fileNameOf(picture)} />
            {failures[picture.id] && (
              <View style={styles.failed}>
                <Icon name="warning" size={24} color={themeColors.onAction} />
              </View>
            )}
            <Touchable
              aria-label={t('DELETE_PICTURE')}
              onPress={() => pictures.remove(picture.id)}
              style={styles.remove}
            >
              <View style={styles.cross}>
                <Icon name="close" size={16} color={themeColors.onAction} />
              </View>
            </Touchable>
          </View>
        ))}
        {!pictures.full && (
          <Touchable
            onPress={() => setChoosing(true)}
            disabled={pictures.adding}
            aria-label={t('IMAGE_UPLOAD')}
            style={[styles.tile, styles.add, largeText && styles.line]}
          >
            {pictures.adding || uploads?.loading ? (
              <ActivityIndicator color={themeColors.action} aria-label={t('LOADING')} />
            ) : (
              <Icon name="upload" size={26} color={themeColors.link} />
            )}
            <Text variant="label" color={themeColors.link} style={styles.centred}>
              {t('IMAGE_UPLOAD')}
            </Text>
          </Touchable>
        )}
      </View>
      <Text variant="caption">{hint ?? t('UPLOAD_LIMIT')}</Text>
      {pictures.error && <FieldError text={pictures.error} />}
      {failure && (
        <View style={styles.retry}>
          <View style={styles.grow}>
            <FieldError text={failure} />
          </View>
          <Button look="quiet" icon="repeat" label={t('TRY_AGAIN')} onPress={uploads?.retry} />
        </View>
      )}
      <PictureSourceSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        onChoose={(source) => void pictures.add(source).catch(console.warn)}
      />
      <ConfirmSheet
        open={pictures.settingsSheetOpen}
        onClose={pictures.closeSettingsSheet}
        warningIcon
        title={t('MEDIA_PERMISSION')}
        message={t('MEDIA_PERMISSION_DESCRIPTION')}
        onConfirm={pictures.openSettings}
      />
    </View>
  );
}

const TILE = 96;

const styles = StyleSheet.create({
  field: { gap: spacing.m },
  pictures: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.m },
  tile: { width: TILE, height: TILE, borderRadius: cornerRadius.field, overflow: 'hidden' },
  image: { width: TILE, height: TILE, backgroundColor: themeColors.sunken },
  failed: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.backdrop,
  },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: size.touch,
    height: size.touch,
    alignItems: 'flex-end',
    padding: spacing.xs,
  },
  cross: {
    padding: spacing.xs,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.backdrop,
  },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: themeColors.action,
    backgroundColor: themeColors.tinted,
  },
  // Large text doesn't fit into a tile, so the button takes the whole width.
  line: { width: '100%', height: 'auto', minHeight: TILE },
  centred: { textAlign: 'center' },
  retry: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  grow: { flex: 1 },
});
