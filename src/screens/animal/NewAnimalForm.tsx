import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { animalTypeIds } from '@/constants/animals';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { initialAnimalFormValues } from '@/core/animals/initialAnimalFormValues';
import { pullAnimals } from '@/core/animals/pull';
import { useTranslate } from '@/localization/i18n';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAddAnimal } from './useAddAnimal';
import { useAnimalForm } from './useAnimalForm';

/**
 * The form fields that keep their values after an animal was added, because users often add several
 * similar animals.
 */
const keptByNext: (keyof AnimalFormValues)[] = [
  'EAR_TAG_COLOR_ID',
  'TYPE',
  'SEX',
  'STATUS',
  'BREEDING_STATUS',
  'EXPECTED_CALVING_DATE',
  'BREED',
  'PASTURE',
  'CATTLE_GROUPS',
  'CASTRATION_DATE',
  'CASTRATION_TYPE',
  'DEATH_DATE',
  'DEATH_CAUSE',
  'BIRTH_DATE',
  'BIRTH_WEIGHT',
  'CONCEPTION_TYPE',
  'SIRE_ID',
  'DAM_ID',
  'WAENING_DATE',
  'WAENING_WEIGHT',
  'YEARLING_DATE',
  'YEARLING_WEIGHT',
  'OWNERSHIP',
  'OWNERS_NAME',
  'PURCHASE_DATE',
  'PURCHASE_PRICE',
  'PURCHASE_WEIGHT',
  'FINANCE_AGENT_ID',
];

/** Form for adding animals. After each one, the user can add another. */
export function NewAnimal({ isCow = false }) {
  const t = useTranslate();
  const navigation = useNavigation();
  const add = useAddAnimal();
  const [added, setAdded] = useState(false);
  // The form then also rejects an ear tag that was just added on another phone, or on this phone if
  // the server's response was lost.
  useEffect(() => void pullAnimals().catch(console.log), []);
  const animal = useAnimalForm({
    mode: 'add',
    start: { ...initialAnimalFormValues(), TYPE: isCow ? animalTypeIds.Cow : null },
  });
  const save = animal.submit(add, () => {
    animal.clear(keptByNext);
    setAdded(true);
  });
  const leave = () => {
    setAdded(false);
    navigation.goBack();
  };

  return (
    <AnimalFormScreen title={t('ADD_ANIMAL')} animal={animal} onSave={save}>
      <ConfirmSheet
        open={added}
        onClose={(by) => (by === 'button' ? setAdded(false) : leave())}
        title={t('ANIMAL_ADDED_SUCCESS')}
        message={t('DOYOUWANTTOADDMORE')}
        confirmLabel={t('YES')}
        cancelLabel={t('BACK_TO_CATTLE')}
        onConfirm={animal.focusEarTag}
        onCancel={leave}
      />
    </AnimalFormScreen>
  );
}
