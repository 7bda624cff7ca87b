import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { countAllAnimals } from '@/core/animals/herdQueries';
import { addAnimal } from '@/core/animals/saveAnimalOnServer';
import { createAnimalEvent } from '@/services/analytics/sendFeatureUsageEvents';
import { trackEvent } from '@/services/analytics/trackEvent';
import { useAppDispatch } from '@/store/store';

/** Words of the PDF reports. Analytics events name the ear tag with the same word. */
const pdfReport = {
  cattle: 'cattle',
  visualId: 'VisualId',
  activities: 'activities',
  earTag: 'EarTag',
  succeeded: 'Succeeded',
} as const;

/**
 * Returns a function that adds an animal to the ranch and reports it to analytics. The first animal
 * also ends the setup of a new ranch.
 */
export function useAddAnimal() {
  const dispatch = useAppDispatch();
  return async (form: AnimalFormValues, idempotencyKey: string) => {
    await dispatch(addAnimal(form, idempotencyKey));
    dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
    trackEvent('Add Animal', { [pdfReport.earTag]: form.VISUAL_ID });
    void countAllAnimals().then((count) => createAnimalEvent(form, { isNew: true, count }));
  };
}
