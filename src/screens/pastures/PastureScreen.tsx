import { useEffect, useState } from 'react';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { useDevicePosition } from '@/components/maps/useDevicePosition';
import { RecordScreen } from '@/components/records/RecordScreen';
import { Tabs } from '@/components/Tabs';
import { Text } from '@/components/Text';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import { animalsInPasture } from '@/core/animals/animalsByPlace';
import { deletePasture, savePasture } from '@/core/pastures/actions';
import { useTranslate } from '@/localization/i18n';
import type { Position } from '@/platform/maps';
import { getOffBoarding } from '@/services/analytics/events';
import { getOnBoarding } from '@/services/analytics/onboardingEvents';
import { useAppDispatch } from '@/store/store';
import { convertTimeFormat } from '@/utils/dates';
import { useParams } from '../navigation';
import { PastureAnimals } from './PastureAnimals';
import { PastureDetails } from './PastureDetails';
import { usePastureForm } from './usePastureForm';

/** Among the tabs. */
const ANIMALS = 1;

/** A pasture with its land and its animals; it can be changed, and deleted once nobody stands there. */
export function PastureScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { seletedPasture: place } = useParams('DetailPasture');
  const id = place.sv_id as number;
  const { data: animals = [], loading } = useRead(() => animalsInPasture(id), id, useDataVersion());
  const [tab, setTab] = useState(0);
  const stored = place.centralLat && place.centralLon;
  const found = useDevicePosition(!stored);
  const position = stored ? ([place.centralLon, place.centralLat] as Position) : found.position;
  const { form, fields, changes, onMap } = usePastureForm({
    place,
    position,
    looking: found.looking,
    animals: animals.length,
  });
  useEffect(() => getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_view), []);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.pasture_view_time);

  const refusal = async () => {
    const present = (await animalsInPasture(id)).length;
    return present ? t('PASTURE_DELETED_ERROR').replace('$', String(present)) : undefined;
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
          return dispatch(savePasture(changes(values), place));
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
      scrollLocked={onMap}
      tabs={
        <Tabs
          index={tab}
          onPress={(index) => {
            if (index === ANIMALS) getOffBoarding(OFFBOARDING_EVENT_INFO.pasture_cattle_view);
            setTab(index);
          }}
          tabs={[
            { key: 'details', name: t('DETAILS') },
            { key: 'animals', name: t('CATTLE_LISTING') },
          ]}
        />
      }
    >
      {(edit) =>
        tab === ANIMALS ? (
          <PastureAnimals animals={animals} loading={loading} />
        ) : (
          <PastureDetails place={place} animals={animals.length} onEdit={edit} />
        )
      }
    </RecordScreen>
  );
}
