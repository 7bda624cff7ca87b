import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { size, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { useIsPhoneHeldSideways } from '@/platform/heldSideways';
import {
  type DrawingEvent,
  hasCrossingLines,
  hasEnoughCorners,
  type OutlineDrawing,
} from './outlineDrawing';

interface Props {
  drawing: OutlineDrawing;
  draw: (event: DrawingEvent) => void;
}

/**
 * Buttons for drawing a pasture's outline, shown below the map. On a phone that is held sideways, they
 * are shown beside the map.
 */
export function DrawingControls({ drawing, draw }: Props) {
  const t = useTranslate();
  const sideways = useIsPhoneHeldSideways();
  const barStyle = [styles.bar, sideways ? styles.column : styles.row];
  const buttonStyle = [styles.button, !sideways && styles.growing];
  const [deleting, setDeleting] = useState(false);
  const { step, corners } = drawing;
  if (step !== 'drawing') {
    const [type, label] =
      step === 'waiting'
        ? (['begin', 'DRAW_PASTURE'] as const)
        : (['edit', 'EDIT_PASTURE'] as const);
    return (
      <View style={barStyle}>
        <Button
          // Without a key, this button would become "Delete", and a double tap would press both.
          key={type}
          look="outline"
          icon="edit"
          label={t(label)}
          onPress={() => draw({ type })}
          style={buttonStyle}
        />
      </View>
    );
  }
  return (
    <View style={barStyle}>
      <Button
        look="outline"
        label={t('DELETE')}
        disabled={corners.length === 0}
        onPress={() => setDeleting(true)}
        style={buttonStyle}
      />
      <Button
        look="outline"
        label={t('UNDO')}
        disabled={corners.length === 0}
        onPress={() => draw({ type: 'undo' })}
        style={buttonStyle}
      />
      <Button
        label={t('OK')}
        disabled={!hasEnoughCorners(corners) || hasCrossingLines(drawing)}
        onPress={() => draw({ type: 'close' })}
        style={buttonStyle}
      />
      <ConfirmSheet
        open={deleting}
        onClose={() => setDeleting(false)}
        warningIcon
        title={t('DELETE_POLYGON')}
        message={t('DELETE_POLYGON_MESSAGE')}
        onConfirm={() => draw({ type: 'clear' })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: spacing.s, padding: spacing.s, borderColor: themeColors.line },
  row: { flexDirection: 'row', flexWrap: 'wrap', borderTopWidth: 1 },
  column: { justifyContent: 'center', borderLeftWidth: 1 },
  button: { minHeight: size.touch, paddingHorizontal: spacing.m },
  growing: { flexGrow: 1 },
});
