import { endOfDay } from 'date-fns/endOfDay';
import { useWatch } from 'react-hook-form';
import { FormFields, useFormFields } from '@/components/fields/FormFields';
import { getItemIdForForm } from '@/components/fields/listItemIdsAndNames';
import { required } from '@/components/fields/validators';
import { useLocalData } from '@/components/hooks/useLocalData';
import { getBreedingsOfAnimal } from '@/core/activities/readActivityHistory';
import { assignLocalIdToCalf } from '@/core/animals/addNewbornCalves';
import {
  getCalfValuesFromBreeding,
  getNewCalfFormValues,
} from '@/core/animals/initialAnimalFormValues';
import { getCalving } from '@/core/dashboard/reloadDashboardFromDatabase';
import { useTranslate } from '@/localization/i18n';
import { useChoiceList, useUser } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import { useCalfDrafts } from '../../calvesInCalvingForm';
import { useParams } from '../../navigation';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { BreedingChoice } from '../calving/BreedingChoice';
import { CalfList } from '../calving/CalfList';
import { createDateField, notesField } from '../commonActivityFields';

export function Calving() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { fullName } = useUser();
  const { selectedAnimals = [], calves = [], breedingId } = useParams('Calving');
  const [cow] = selectedAnimals;
  const { data: breedings = [] } = useLocalData(async () => (cow ? getBreedingsOfAnimal(cow) : []));
  const eases = useChoiceList('BirthingEase');
  const scores = useChoiceList('UdderScore');
  const form = useFormFields({
    defaultValues: {
      CALVING_DATE: new Date(),
      COW_ID: getItemIdForForm(cow ?? {}),
      BIRTHING_EASE: 0,
      UDDER_SCORE: 0,
      NOTES: '',
    },
  });
  const calvingDate = useWatch({ control: form.control, name: 'CALVING_DATE' });
  const { deleteDrafts, moveBirthDates, chooseBreeding } = useCalfDrafts(
    cow?.id ?? '',
    calvingDate,
    (date) => form.setValue('CALVING_DATE', date),
  );
  // Until the user chooses a breeding, this is the newest one before the calving. If the calving is
  // recorded late, the cow may have been bred again since.
  const breeding =
    breedings.find(({ id }) => id === breedingId) ??
    breedings.find(({ movementDate }) => movementDate <= endOfDay(calvingDate).getTime());
  const breedingValues = getCalfValuesFromBreeding(breeding);
  return (
    <AppDefinedActivityScreen
      kind="calving"
      form={form}
      unsaved={calves.length > 0}
      onDiscard={deleteDrafts}
      confirmation={
        calves.length > 0
          ? undefined
          : { title: t('CONFIRM_CALF'), message: t('NO_CALVES_CONFIRMATION') }
      }
      fields={[
        {
          ...createDateField('CALVING_DATE'),
          alsoSets: (on: Date) => {
            moveBirthDates(calvingDate, on);
            return {};
          },
        },
        {
          name: 'COW_ID',
          label: 'COWID',
          control: 'select',
          options: selectedAnimals,
          locked: () => true,
        },
        {
          name: 'BIRTHING_EASE',
          label: 'BIRTHING_EASE',
          placeholder: 'SELECT_BIRTHING_EASE',
          control: 'select',
          options: eases,
          checks: [required],
        },
        {
          name: 'UDDER_SCORE',
          label: 'UDDER_SCORE',
          placeholder: 'SELECT_UDDER_SCORE',
          control: 'select',
          options: scores,
          info: { text: t('CALVING_TOOL_TIP'), button: t('CALVING_TOOL_TIP_BUTTON') },
        },
      ]}
      activity={({ CALVING_DATE, BIRTHING_EASE, UDDER_SCORE, NOTES }, animals) => ({
        animals,
        activityDate: addCurrentTimeOfDay(CALVING_DATE),
        calvingDate: addCurrentTimeOfDay(CALVING_DATE),
        calves: calves.map((calf) => assignLocalIdToCalf({ ...calf, ...breedingValues })),
        birthingEaseId: BIRTHING_EASE,
        udderScoreId: UDDER_SCORE || undefined,
        notes: NOTES,
      })}
      afterwards={() => void dispatch(getCalving()).catch(console.log)}
    >
      <BreedingChoice breedings={breedings} chosen={breeding} onChoose={chooseBreeding} />
      <CalfList
        breedingValues={breedingValues}
        newCalf={() =>
          getNewCalfFormValues(cow as Animal, {
            on: form.getValues('CALVING_DATE'),
            owner: fullName,
          })
        }
        hasBirthingEase={() => Boolean(form.getValues('BIRTHING_EASE'))}
      />
      <FormFields form={form} fields={[notesField]} />
    </AppDefinedActivityScreen>
  );
}
