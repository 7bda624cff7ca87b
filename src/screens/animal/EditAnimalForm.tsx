import { countAllAnimals } from '@/core/animals/herdQueries';
import { initialAnimalFormValues } from '@/core/animals/initialAnimalFormValues';
import { updateAnimals } from '@/core/animals/saveAnimalOnServer';
import { useTranslate } from '@/localization/i18n';
import { createAnimalEvent } from '@/services/analytics/sendFeatureUsageEvents';
import type { Animal } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { openRoute } from '../navigation';
import { AnimalFormScreen } from './AnimalFormScreen';
import { useAnimalForm } from './useAnimalForm';

/** How long the success message is shown before the screen closes, in milliseconds. */
const MESSAGE_MS = 2000;

/**
 * Form for editing an animal. Values that the app calculates from the animal's activities are
 * read-only.
 */
export function EditAnimalForm({ animal: stored }: { animal: Animal }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const animal = useAnimalForm({
    mode: 'edit',
    start: initialAnimalFormValues(stored),
    animal: stored,
  });
  const save = animal.submit(
    (values) => dispatch(updateAnimals(stored.sv_id, values, stored, animal.form.savedFields)),
    (values) => {
      void countAllAnimals().then((count) => createAnimalEvent(values, { isNew: false, count }));
      animal.finish(t('ANIMAL_UPDATE_SUCCESS'), MESSAGE_MS, () =>
        openRoute('Cattle', { bottomNavigation: true }),
      );
    },
  );
  return (
    <AnimalFormScreen
      title={`${t('EDIT')} ${stored.visualId}`}
      animal={animal}
      onSave={save}
      saveLabel={t('UPDATE')}
    />
  );
}
