import { useState } from 'react';
import { ActivityIndicator, Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useIgnoreSecondTap } from '@/components/hooks/useIgnoreSecondTap';
import { useScreenFocused } from '@/components/hooks/useScreenFocused';
import { horizontalScrolling } from '@/components/horizontalScrolling';
import { Card } from '@/components/records/Card';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import type { Picture } from '@/database/tables/jsonColumnContents';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/hasMouse';
import { Overlay } from '@/platform/overlay';
import { useOnline } from '@/store/ranchDataHooks';

/**
 * Shows thumbnails of an animal's pictures. Pressing one opens the picture in full size. The phone
 * doesn't store pictures, so they are visible only with an internet connection.
 */
export function AnimalPictureThumbnails({ pictures }: { pictures: readonly Picture[] }) {
  const t = useTranslate();
  const online = useOnline();
  if (pictures.length === 0) return null;
  return (
    <Card>
      <Text variant="item" role="heading" aria-level={2}>
        {t('IMAGES')}
      </Text>
      {online ? (
        <ThumbnailsWithPreview pictures={pictures} />
      ) : (
        <Text color={themeColors.quiet}>{t('IMAGES_NOT_AVAILABLE_OFFLINE')}</Text>
      )}
    </Card>
  );
}

/**
 * Holds which picture is open in full size. Without a connection this component is removed, so the
 * picture doesn't open again by itself when the connection returns.
 */
function ThumbnailsWithPreview({ pictures }: { pictures: readonly Picture[] }) {
  const t = useTranslate();
  const [openUrl, setOpenUrl] = useState<string>();
  // If a notification opens another screen, an iPhone would keep the picture in front of it.
  const isScreenVisible = useScreenFocused();
  const close = () => setOpenUrl(undefined);
  const closeByTap = useIgnoreSecondTap(close);
  return (
    <>
      <ScrollView
        {...horizontalScrolling}
        showsHorizontalScrollIndicator={hasMouse}
        style={styles.row}
        contentContainerStyle={styles.pictures}
      >
        {pictures.map(({ id, url }, at) => (
          <Thumbnail
            key={id}
            url={url}
            label={`${t('IMAGES')} ${at + 1}`}
            onPress={() => setOpenUrl(url)}
          />
        ))}
      </ScrollView>
      <Overlay
        visible={openUrl !== undefined && isScreenVisible}
        transparent
        animationType="fade"
        onBack={close}
      >
        <Pressable
          role="button"
          aria-label={t('CLOSE')}
          onPress={closeByTap}
          style={styles.preview}
        >
          <Image source={{ uri: openUrl }} resizeMode="contain" style={styles.whole} />
        </Pressable>
      </Overlay>
    </>
  );
}

interface ThumbnailProps {
  url: string;
  label: string;
  onPress: () => void;
}

function Thumbnail({ url, label, onPress }: ThumbnailProps) {
  const t = useTranslate();
  const [state, setState] = useState<'loading' | 'shown' | 'damaged'>('loading');
  return (
    <Touchable
      onPress={onPress}
      disabled={state === 'damaged'}
      aria-label={state === 'damaged' ? t('PICTURE_CANNOT_BE_SHOWN') : label}
      style={styles.tile}
    >
      <Image
        source={{ uri: url }}
        onLoad={() => setState('shown')}
        onError={() => setState('damaged')}
        style={styles.image}
      />
      {state === 'loading' && (
        <View style={styles.cover}>
          <ActivityIndicator color={themeColors.quiet} aria-label={t('LOADING')} />
        </View>
      )}
      {state === 'damaged' && (
        <View style={styles.cover}>
          <Text variant="caption" style={styles.centred}>
            {t('PICTURE_CANNOT_BE_SHOWN')}
          </Text>
        </View>
      )}
    </Touchable>
  );
}

const SIZE = 100;

const styles = StyleSheet.create({
  row: { marginHorizontal: -spacing.m },
  pictures: { gap: spacing.s + 2, paddingHorizontal: spacing.m },
  tile: { width: SIZE, height: SIZE, borderRadius: cornerRadius.field, overflow: 'hidden' },
  image: { width: SIZE, height: SIZE, backgroundColor: themeColors.sunken },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  centred: { textAlign: 'center' },
  preview: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.action,
  },
  whole: { width: '90%', height: '90%' },
});
