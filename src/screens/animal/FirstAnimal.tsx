import { initialAnimalFormValues } from '@/core/animals/formValues';
import { useTranslate } from '@/localization/i18n';
import type { FirstAnimalProps } from '../setup/AddRanchScreen';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAddAnimal } from './useAddAnimal';
import { useAnimalForm } from './useAnimalForm';

/** The form with which a new ranch gets its first animal. */
export function FirstAnimal({ steps, saved, onBack, onAdded }: FirstAnimalProps) {
  const t = useTranslate();
  const add = useAddAnimal();
  const animal = useAnimalForm({ mode: 'add', start: initialAnimalFormValues(), isFirst: true });
  const save = animal.submit(add, () => {
    animal.guard.release();
    animal.say(t('ANIMAL_ADDED_SUCCESS'));
    onAdded();
  });
  return (
    <AnimalFormScreen
      title={t('ADD_ANIMAL')}
      animal={animal}
      onSave={save}
      saved={saved}
      onLeave={onBack}
      top={steps}
    />
  );
}
