import { useState } from 'react';
import { useWatch } from 'react-hook-form';
import { Fields, useFields } from '@/components/fields/Fields';
import { listItemKey } from '@/components/fields/listItem';
import { required } from '@/components/fields/validators';
import { useRead } from '@/components/hooks/useRead';
import { animalTypeIds } from '@/constants/animalPropertyIds';
import { getBreedingsOfAnimal } from '@/core/activities/history';
import { getCalving } from '@/core/animals/actions';
import { calfValuesFromBreeding, newCalfFormValues } from '@/core/animals/animalFormValues';
import { createNewborn } from '@/core/animals/newborns';
import { useTranslate } from '@/localization/i18n';
import { useList, useUser } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import { useAppDispatch } from '@/store/store';
import { withCurrentTime } from '@/utils/dates';
import { useParams } from '../../navigation';
import { useCalfDrafts } from '../../useCalves';
import { ActivityScreen } from '../ActivityScreen';
import { BreedingChoice, type BreedingRow } from '../calving/BreedingChoice';
import { CalfList } from '../calving/CalfList';
import { dateField, notesField } from '../commonFields';

/**
 * Returns the breedings of a cow, newest first, because the newest one most likely led to the
 * birth. Returns an empty list for heifers.
 */
async function findBreedings(cow: Animal | undefined) {
  if (cow?.animalTypeId !== animalTypeIds.Cow) return [];
  return (await getBreedingsOfAnimal(cow)).sort((a, b) => b.movementDate - a.movementDate);
}

export function Calving() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { fullName } = useUser();
  const { selectedAnimals = [], calves = [] } = useParams('Calving');
  const [cow] = selectedAnimals;
  const { deleteDrafts, moveBirthDates } = useCalfDrafts(cow?.id ?? '');
  const { data: breedings = [] } = useRead(() => findBreedings(cow));
  const [chosen = breedings[0], choose] = useState<BreedingRow>();
  const eases = useList('BirthingEase');
  const scores = useList('UdderScore');
  const form = useFields({
    defaultValues: {
      CALVING_DATE: new Date(),
      COW_ID: listItemKey(cow ?? {}),
      BIRTHING_EASE: 0,
      UDDER_SCORE: 0,
      NOTES: '',
    },
  });
  const calvingDate = useWatch({ control: form.control, name: 'CALVING_DATE' });
  return (
    <ActivityScreen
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
          ...dateField('CALVING_DATE'),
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
        activityDate: withCurrentTime(CALVING_DATE),
        calvingDate: withCurrentTime(CALVING_DATE),
        calves: calves.map(createNewborn),
        birthingEaseId: BIRTHING_EASE,
        udderScoreId: UDDER_SCORE || undefined,
        notes: NOTES,
      })}
      afterwards={() => void dispatch(getCalving()).catch(console.log)}
    >
      <BreedingChoice breedings={breedings} chosen={chosen} onChoose={choose} />
      <CalfList
        breedingValues={calfValuesFromBreeding(chosen)}
        newCalf={() =>
          newCalfFormValues(cow as Animal, { on: form.getValues('CALVING_DATE'), owner: fullName })
        }
        hasBirthingEase={() => Boolean(form.getValues('BIRTHING_EASE'))}
      />
      <Fields form={form} fields={[notesField]} />
    </ActivityScreen>
  );
}
