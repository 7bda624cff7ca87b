import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { initialAnimalFormValues } from '@/core/animals/initialAnimalFormValues';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAddAnimal } from './useAddAnimal';
import { useAnimalForm } from './useAnimalForm';

/** How long the success message is shown before the dashboard opens, in milliseconds. */
const MESSAGE_MS = 1000;

interface Props {
  /** Shows the progress of the ranch's setup above the form. */
  steps: ReactNode;
  onBack: () => void;
}

/** Form for the first animal of a new ranch. */
export function FirstAnimalForm({ steps, onBack }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation<NativeStackNavigationProp<Record<string, undefined>>>();
  const add = useAddAnimal();
  const animal = useAnimalForm({ mode: 'add', start: initialAnimalFormValues(), isFirst: true });
  const save = animal.submit(add, () => {
    dispatch({ type: 'LOCALLY_ANIMALCOUNT_ADD' });
    animal.finish(t('ANIMAL_ADDED_SUCCESS'), MESSAGE_MS, () => navigation.replace('Drawer'));
  });
  return (
    <AnimalFormScreen
      title={t('ADD_ANIMAL')}
      animal={animal}
      onSave={save}
      onLeave={onBack}
      top={steps}
    />
  );
}
