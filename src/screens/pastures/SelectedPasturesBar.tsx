import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, ButtonRow } from '@/components/Button';
import { SelectAllOrNoneBar } from '@/components/lists/SelectAllOrNoneBar';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { spacing } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { usePastures } from '@/store/ranchDataHooks';
import type { Pasture } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openRoute, useParams } from '../navigation';

/**
 * Returns the pastures that the user has selected for recording maintenance. Leaving the screen
 * clears the selection.
 */
export function useSelectedPastures() {
  const dispatch = useAppDispatch();
  const selectedRows = useAppSelector(({ animal }) => animal.selectedPastureList);
  // Another user can delete a selected pasture, or rename it.
  const selected = usePastures().filter(({ sv_id }) =>
    selectedRows.some((row) => row.sv_id === sv_id),
  );
  useEffect(() => () => void dispatch({ type: 'RESET_PASTURE_LIST' }), [dispatch]);

  const select = (pastures: readonly Pasture[]) =>
    dispatch({ type: 'ASSERT_PASTURE_LIST', payload: [...pastures] });
  const toggle = (pasture: Pasture) => {
    const others = selected.filter(({ sv_id }) => sv_id !== pasture.sv_id);
    select(others.length < selected.length ? others : [...selected, pasture]);
  };
  return { selected, select, toggle };
}

interface Props {
  selected: readonly Pasture[];
  select: (pastures: readonly Pasture[]) => void;
  /** The pastures that the list shows. The button "Select All" selects them. */
  all: readonly Pasture[];
  animalsIn: (pasture: Pasture) => number;
}

/**
 * Bar with the number of selected pastures and a button that opens the form for recording their
 * maintenance.
 */
export function SelectedPasturesBar({ selected, select, all, animalsIn }: Props) {
  const t = useTranslate();
  const [askingToContinue, setAskingToContinue] = useState(false);
  const { taskId, notificationId } = useParams('PastureManagement');
  const openMaintenance = () =>
    openRoute('PastureMaintenance', {
      pastures: [...selected],
      fromChooseActivity: !taskId,
      taskId,
      notificationId,
    });
  return (
    <View style={styles.foot}>
      <View style={styles.bar}>
        <SelectAllOrNoneBar
          of="PASTURE"
          count={selected.length}
          onSelectNone={() => select([])}
          onSelectAll={() => select(all)}
        />
      </View>
      <ButtonRow keepLastWidth>
        <Button
          look="outline"
          label={t('BACK_TO_ACTIVITY')}
          onPress={() => {
            select([]);
            openRoute('Activities');
          }}
        />
        <Button
          label={t('CONTINUE')}
          onPress={() => (selected.some(animalsIn) ? setAskingToContinue(true) : openMaintenance())}
        />
      </ButtonRow>
      <ConfirmSheet
        open={askingToContinue}
        onClose={() => setAskingToContinue(false)}
        warningIcon
        title={t('WARNING')}
        message={t('PASTURE_MAINTENANCE_ACTIVITY_VALIDATION_MESSAGE')}
        confirmLabel={t('CONTINUE')}
        cancelLabel={t('BACK_TO_PASTURES')}
        onConfirm={openMaintenance}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { gap: spacing.s },
  bar: { marginHorizontal: -spacing.edge },
});
