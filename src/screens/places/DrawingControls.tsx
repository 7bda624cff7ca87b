import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { IconButton } from '@/components/IconButton';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { Text } from '@/components/Text';
import { radius, shadow, space, tone } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { type Drawing, type DrawingEvent, holdsLand } from './drawing';

interface Props {
  drawing: Drawing;
  draw: (event: DrawingEvent) => void;
}

/** What lies over the map: how to begin at the top, how to end where the thumb is. */
export function DrawingControls({ drawing: { step, corners, hint }, draw }: Props) {
  const t = useTranslate();
  const [deleting, setDeleting] = useState(false);
  if (step !== 'drawing') {
    const [type, label] =
      step === 'waiting'
        ? (['begin', 'DRAW_PASTURE'] as const)
        : (['edit', 'EDIT_PASTURE'] as const);
    return (
      <View style={[styles.over, styles.top]}>
        <Button
          look="outline"
          icon="edit"
          label={t(label)}
          onPress={() => draw({ type })}
          style={styles.button}
        />
      </View>
    );
  }
  return (
    <>
      {hint && (
        <View role="status" style={[styles.over, styles.top, styles.hint]}>
          <Text variant="caption" color={tone.text} style={styles.words}>
            {t(hint)}
          </Text>
          <IconButton
            icon="close"
            iconSize={20}
            label={t('CLOSE')}
            onPress={() => draw({ type: 'hideHint' })}
          />
        </View>
      )}
      <View style={[styles.over, styles.bottom]}>
        <Button
          look="outline"
          icon="undo"
          label={t('UNDO')}
          disabled={corners.length === 0}
          onPress={() => draw({ type: 'undo' })}
          style={styles.button}
        />
        <Button
          icon="check"
          label={t('OK')}
          disabled={!holdsLand(corners)}
          onPress={() => draw({ type: 'close' })}
          style={styles.button}
        />
        <Button
          look="outline"
          icon="delete"
          label={t('DELETE')}
          disabled={corners.length === 0}
          onPress={() => setDeleting(true)}
          style={styles.button}
        />
      </View>
      <ConfirmSheet
        open={deleting}
        onClose={() => setDeleting(false)}
        warningIcon
        title={t('DELETE_POLYGON')}
        message={t('DELETE_POLYGON_MESSAGE')}
        confirmLabel={t('CONFIRM')}
        cancelLabel={t('CANCEL')}
        onConfirm={() => draw({ type: 'clear' })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  over: { position: 'absolute', left: space.s, gap: space.s, alignItems: 'flex-start' },
  top: { top: space.s },
  bottom: { bottom: space.s },
  button: { minHeight: 48, ...shadow.floating },
  hint: {
    right: space.s,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.m,
    borderRadius: radius.field,
    backgroundColor: tone.page,
    ...shadow.floating,
  },
  words: { flex: 1, paddingVertical: space.s },
});
