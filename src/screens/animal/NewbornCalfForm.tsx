import { CommonActions, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { useTranslate } from '@/localization/i18n';
import {
  MAX_CALVES_PER_CALVING,
  putCalfIntoCalvingForm,
  tellCalvingScreenToSave,
  useCalvesOfSameBirth,
} from '../calvesInCalvingForm';
import type { CalfParams } from '../routes';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAnimalForm } from './useAnimalForm';

/** The form fields that keep their values when the user adds a twin after a calf. */
const sharedByTwins: (keyof AnimalFormValues)[] = [
  'EAR_TAG_COLOR_ID',
  'TYPE',
  'BREED',
  'PASTURE',
  'CATTLE_GROUPS',
  'BIRTH_DATE',
  'CONCEPTION_TYPE',
  'SIRE_ID',
  'DAM_ID',
  'OWNERSHIP',
  'OWNERS_NAME',
];

/**
 * Form for a calf whose birth is being recorded. Works offline, because calves are stored on the
 * phone and later sent together with the calving.
 */
export function NewbornCalfForm({ calf }: { calf: CalfParams }) {
  const t = useTranslate();
  const navigation = useNavigation();
  const { index, initialValues, breedingValues, hasBirthingEase } = calf;
  const isNew = index === undefined;
  const calves = useCalvesOfSameBirth(calf);
  const [question, setQuestion] = useState<'another' | 'return'>();
  const animal = useAnimalForm({
    mode: 'calf',
    start: { ...initialValues, ...breedingValues },
    breedingValues,
    presetsColor: isNew,
    isTagUsed: (tag) =>
      calves.some(
        ({ VISUAL_ID }, place) => place !== index && VISUAL_ID?.toLowerCase() === tag.toLowerCase(),
      ),
  });
  const save = animal.submit(
    () => undefined,
    (values) => {
      const all = putCalfIntoCalvingForm(calf, calves, values);
      if (!isNew) {
        animal.guard.release();
        return navigation.goBack();
      }
      animal.clear(sharedByTwins);
      setQuestion(all.length < MAX_CALVES_PER_CALVING ? 'another' : 'return');
    },
  );
  const askToReturn = () => setQuestion('return');

  return (
    <AnimalFormScreen
      title={t(isNew ? 'ADD_CALF' : 'EDIT_CALF')}
      animal={animal}
      onSave={save}
      saveLabel={t('SAVE')}
    >
      <ConfirmSheet
        open={question === 'another'}
        onClose={(by) => (by === 'button' ? setQuestion(undefined) : askToReturn())}
        title={t('ADD_MORE_CALF')}
        message={t('ADD_MORE_CALF_DETAIL')}
        confirmLabel={t('YES')}
        cancelLabel={t('NO')}
        onConfirm={animal.focusEarTag}
        onCancel={askToReturn}
      />
      <ConfirmSheet
        open={question === 'return'}
        onClose={(by) => (by === 'button' ? setQuestion(undefined) : navigation.goBack())}
        title={t('CALVING')}
        message={t(
          hasBirthingEase
            ? 'CALVING_ACTIVITY_PERFORM_DETAIL_MESSAGE'
            : 'YOU_HAVE_NOT_SELECTED_BIRTHING_EASE',
        )}
        confirmLabel={t('Save')}
        cancelLabel={t('RETURN_TO_CALVING')}
        confirmDisabled={!hasBirthingEase}
        onConfirm={() => {
          // Without `target`, `goBack` closes the top screen. That can be another screen, which has
          // opened while the sheet was closing.
          navigation.dispatch(({ key }) => ({ ...CommonActions.goBack(), target: key }));
          tellCalvingScreenToSave(calf);
        }}
        onCancel={navigation.goBack}
      />
    </AnimalFormScreen>
  );
}
