import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import type { AnimalForm } from '@/core/animals/form';
import { useTranslate } from '@/localization/i18n';
import type { CalfParams } from '../routes';
import { MAX_CALVES, recordCalving, saveCalf } from '../useCalves';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAnimalForm } from './useAnimalForm';

/** The fields of a calf that its twin keeps. */
const sharedByTwins: (keyof AnimalForm)[] = [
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

/** Takes down the calves of a calving, also without a connection: they are recorded with it. */
export function CalfForm({ calf }: { calf: CalfParams }) {
  const t = useTranslate();
  const navigation = useNavigation();
  const { at, start, hasBirthingEase } = calf;
  const isNew = at === undefined;
  const [calves, setCalves] = useState(calf.calves);
  const [asked, setAsked] = useState<'another' | 'return'>();
  const animal = useAnimalForm({
    mode: 'calf',
    start,
    usualColor: isNew,
    isTaken: (tag) =>
      calves.some(
        ({ VISUAL_ID }, place) => place !== at && VISUAL_ID?.toLowerCase() === tag.toLowerCase(),
      ),
  });
  const save = animal.submit(
    () => undefined,
    (values) => {
      const all = saveCalf({ ...calf, calves }, values);
      if (!isNew) {
        animal.guard.release();
        return navigation.goBack();
      }
      setCalves(all);
      animal.clear(sharedByTwins);
      setAsked(all.length < MAX_CALVES ? 'another' : 'return');
    },
  );
  const noMore = () => setAsked('return');

  return (
    <AnimalFormScreen
      title={t(isNew ? 'ADD_CALF' : 'EDIT_CALF')}
      animal={animal}
      onSave={save}
      saveLabel={t('SAVE')}
    >
      <ConfirmSheet
        open={asked === 'another'}
        onClose={(by) => (by === 'button' ? setAsked(undefined) : noMore())}
        title={t('ADD_MORE_CALF')}
        message={t('ADD_MORE_CALF_DETAIL')}
        confirmLabel={t('YES')}
        cancelLabel={t('NO')}
        onConfirm={animal.begin}
        onCancel={noMore}
      />
      <ConfirmSheet
        open={asked === 'return'}
        onClose={navigation.goBack}
        staysOpen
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
          navigation.goBack();
          recordCalving(calf);
        }}
      />
    </AnimalFormScreen>
  );
}
