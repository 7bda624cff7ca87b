import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { animalTypeIds } from '@/constants/ids';
import { initialAnimalFormValues } from '@/core/animals/formValues';
import { useTranslate } from '@/localization/i18n';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAddAnimal } from './useAddAnimal';
import { useAnimalForm } from './useAnimalForm';

/** Adds animals, one after the other. */
export function NewAnimal({ isCow = false }) {
  const t = useTranslate();
  const navigation = useNavigation();
  const add = useAddAnimal();
  const [added, setAdded] = useState(false);
  const animal = useAnimalForm({
    mode: 'add',
    start: { ...initialAnimalFormValues(), TYPE: isCow ? animalTypeIds.Cow : null },
  });
  const save = animal.submit(add, () => {
    animal.clear();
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
        onConfirm={animal.begin}
        onCancel={leave}
      />
    </AnimalFormScreen>
  );
}
