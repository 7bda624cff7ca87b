import { useEffect, useState } from 'react';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { useDevicePosition } from '@/components/maps/useDevicePosition';
import { RecordScreen } from '@/components/records/RecordScreen';
import { Text } from '@/components/Text';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { getAnimalsInPasture } from '@/core/animals/animalsByPastureOrGroup';
import { deletePasture, savePasture } from '@/core/pastures/pastureList';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import { getOffBoarding, getOnBoarding } from '@/services/analytics/trackEvent';
import { useAppDispatch } from '@/store/store';
import { convertTimeFormat } from '@/utils/formatDurationsForAnalytics';
import { useParams } from '../navigation';
import { PastureAnimals } from './PastureAnimals';
import { PastureDetails } from './PastureDetails';
import { usePastureForm } from './usePastureForm';

const ANIMALS_TAB = 1;

/**
 * Screen of one pasture with its details and its animals. A pasture that contains animals can't be
 * deleted.
 */
export function PastureScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { seletedPasture: pasture } = useParams('DetailPasture');
  const id = pasture.sv_id as number;
  const { data: animals = [], loading } = useLocalData(
    () => getAnimalsInPasture(id),
    id,
    useLocalDataVersion(),
  );
  const [tab, setTab] = useState(0);
  const hasStoredPosition = pasture.centralLat && pasture.centralLon;
  const device = useDevicePosition(!hasStoredPosition);
  const position = hasStoredPosition
    ? ([pasture.centralLon, pasture.centralLat] as Position)
    : device.position;
  const { form, fields, changes, touchingMap } = usePastureForm({
    pasture,
    position,
    looking: device.looking,
    animals: animals.length,
  });
  useEffect(() => getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_view), []);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.pasture_view_time);

  const openTab = (index: number) => {
    if (index === ANIMALS_TAB) getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_cattle_view);
    setTab(index);
  };
  const refusal = async () => {
    const animalCount = (await getAnimalsInPasture(id)).length;
    return animalCount ? t('PASTURE_DELETED_ERROR').replace('$', String(animalCount)) : undefined;
  };

  return (
    <RecordScreen
      title={t('PASTURE_DETAIL')}
      form={form}
      fields={fields}
      hint={<Text>{t('TAB_ON_A_FIELD_TO_ENTER_NEW_VALUE')}</Text>}
      save={{
        run(values, since) {
          getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_edit);
          getOnBoarding(
            OFFBOARDING_EVENT_INFO.pasture_edit_time,
            convertTimeFormat(since, Date.now()),
          );
          return dispatch(savePasture(changes(values), pasture));
        },
        successText: t('PASTURE_UPDATE_MESSAGE'),
      }}
      remove={{
        title: t('DELETE_PASTURE'),
        message: t('DELETE_PASTURE_MESSAGE'),
        findObstacle: refusal,
        run: () => dispatch(deletePasture(id)),
        successText: t('PASTURE_DELETED_MESSAGE'),
      }}
      list
      scrollLocked={touchingMap}
      tabs={{
        tabs: [
          { key: 'details', name: t('DETAILS') },
          { key: 'animals', name: t('CATTLE_LISTING') },
        ],
        index: tab,
        onPress: openTab,
      }}
    >
      {(edit) =>
        tab === ANIMALS_TAB ? (
          <PastureAnimals animals={animals} loading={loading} />
        ) : (
          <PastureDetails pasture={pasture} animals={animals.length} onEdit={edit} />
        )
      }
    </RecordScreen>
  );
}
