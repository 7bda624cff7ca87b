import { useEffect, useState } from 'react';
import { Button, ButtonRow } from '@/components/Button';
import { SelectionBar } from '@/components/lists/SelectionBar';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { useTranslate } from '@/localization/i18n';
import type { Pasture } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';

/** The pastures that are chosen for their maintenance, for as long as the screen is open. */
export function useSelectedPastures() {
  const dispatch = useAppDispatch();
  const chosen = useAppSelector(({ animal }) => animal.selectedPastureList);
  useEffect(() => () => void dispatch({ type: 'RESET_PASTURE_LIST' }), [dispatch]);

  const choose = (places: readonly Pasture[]) =>
    dispatch({ type: 'ASSERT_PASTURE_LIST', payload: [...places] });
  const toggle = (place: Pasture) => {
    const others = chosen.filter(({ sv_id }) => sv_id !== place.sv_id);
    choose(others.length < chosen.length ? others : [...chosen, place]);
  };
  return { chosen, choose, toggle };
}

interface Props {
  chosen: readonly Pasture[];
  choose: (places: readonly Pasture[]) => void;
  /** Those that the list shows. */
  all: readonly Pasture[];
  animalsIn: (place: Pasture) => number;
}

/** What can be done with the chosen pastures. */
export function SelectedPasturesBar({ chosen, choose, all, animalsIn }: Props) {
  const t = useTranslate();
  const [warned, setWarned] = useState(false);
  const goOn = () =>
    openRoute('PastureMaintenance', { pastures: [...chosen], fromChooseActivity: true });
  return (
    <>
      <SelectionBar
        of="PASTURE"
        count={chosen.length}
        onSelectNone={() => choose([])}
        onSelectAll={() => choose(all)}
      />
      <ButtonRow>
        <Button
          look="outline"
          label={t('BACK_TO_ACTIVITY')}
          onPress={() => {
            choose([]);
            openRoute('Activities');
          }}
        />
        <Button
          label={t('CONTINUE')}
          onPress={() => (chosen.some(animalsIn) ? setWarned(true) : goOn())}
        />
      </ButtonRow>
      <ConfirmSheet
        open={warned}
        onClose={() => setWarned(false)}
        warningIcon
        title={t('WARNING')}
        message={t('PASTURE_MAINTENANCE_ACTIVITY_VALIDATION_MESSAGE')}
        confirmLabel={t('CONTINUE')}
        cancelLabel={t('BACK_TO_PASTURES')}
        onConfirm={goOn}
      />
    </>
  );
}
