import { useState } from 'react';
import { useFormFields, useLateDefaultValue } from '@/components/fields/FormFields';
import { useFormChanged } from '@/components/fields/useFormChanged';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useUnsavedChangesGuard } from '@/components/hooks/useUnsavedChangesGuard';
import { useFormPictures } from '@/components/pictures/useFormPictures';
import { usePictureUploads } from '@/components/pictures/usePictureUploads';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import { isEarTagTaken } from '@/core/animals/findAnimals';
import { initialAnimalFormValues } from '@/core/animals/initialAnimalFormValues';
import { NO_SERVER_ID } from '@/core/shared/serverIds';
import type { IdAndName } from '@/database/tables/jsonColumnContents';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useEarTagColors, usePreference } from '@/store/ranchDataHooks';
import type { Animal } from '@/store/recordTypes';
import { parseJsonOr } from '@/utils/texts';
import type { AnimalFormContext } from './animalFields';

interface Options
  extends Pick<AnimalFormContext, 'mode' | 'start'>,
    Partial<Pick<AnimalFormContext, 'isFirst' | 'breedingValues'>> {
  /** The animal that the form edits; absent if the form adds one. */
  animal?: Animal;
  /** True if the form preselects the ranch's default colour for ear tags. */
  presetsColor?: boolean;
  /** Checks whether a calf that was entered, but not stored yet, has this ear tag. */
  isTagUsed?: (tag: string) => boolean;
}

/** The values and functions of an animal's form, which `AnimalFormScreen` shows. */
export function useAnimalForm({
  mode,
  start,
  breedingValues,
  animal,
  isFirst = false,
  presetsColor = mode === 'add',
  isTagUsed = () => false,
}: Options) {
  const form = useFormFields<AnimalFormValues>({
    defaultValues: start,
    validateOnChange: true,
    // A new animal must not get hidden values of the one that was added before, such as the sex of a
    // castrated calf, which would make a cow a steer.
    keepHiddenValues: mode !== 'add',
  });
  const [storedPictures] = useState(animal?.media ?? []);
  const pictures = useFormPictures(storedPictures);
  const uploads = usePictureUploads(pictures.pictures, storedPictures);
  const { attempt, busy, say, finish, finished, toast } = useActionRunner();
  const [isDuplicateTag, setDuplicateTag] = useState(false);
  const allowsDuplicateTags = usePreference('AllowDuplicateEarTag');
  const id = animal?.id ?? '';
  const isUnsent = animal?.sv_id === NO_SERVER_ID;
  const storedGroups = parseJsonOr<IdAndName[]>(animal?.cattleGroups, []);

  const colors = useEarTagColors();
  const usualColorId = colors.find(({ sv_id }) => sv_id === colors[0]?.defaultColorId)?.sv_id;
  useLateDefaultValue(form, 'EAR_TAG_COLOR_ID', presetsColor ? usualColorId : undefined);

  const idsOf = (list: readonly { id: unknown }[]) => list.map((picture) => picture.id).join();
  const changed = useFormChanged(form) || idsOf(pictures.pictures) !== idsOf(storedPictures);

  const scrollToTop = () => form.scrollRef.current?.scrollTo({ y: 0, animated: false });

  const isDuplicate = async (tag: string) => isTagUsed(tag) || (await isEarTagTaken(tag, { id }));

  return {
    form,
    context: { mode, start, breedingValues, id, storedGroups, isFirst, isUnsent },
    pictures,
    uploads,
    busy: busy || pictures.adding,
    saving: busy || finished,
    say,
    finish,
    finished,
    toast,
    guard: useUnsavedChangesGuard({ unsaved: changed && !finished }),
    /** True if the animal was not saved because another animal has the same ear tag. */
    isDuplicateTag,
    closeDuplicateTag() {
      setDuplicateTag(false);
      scrollToTop();
    },

    /**
     * Returns a function that saves the animal if its form is valid: it uploads the pictures, calls
     * `save`, and after a success `saved`.
     */
    submit: (
      save: (values: AnimalFormValues, idempotencyKey: string) => unknown,
      saved: (values: AnimalFormValues) => void,
    ) =>
      form.submit(async (values) => {
        getOffBoarding(OFFBOARDING_EVENT_INFO.animal_save);
        let duplicate = false;
        const done = await attempt('animal: save', async () => {
          const tag = values.VISUAL_ID ?? '';
          // An animal keeps the ear tag that the server has accepted, even if another one has it, too.
          const isKept = animal && !isUnsent && tag === start.VISUAL_ID;
          const mayExist = isKept || allowsDuplicateTags || form.wasSent(tag);
          duplicate = !mayExist && (await isDuplicate(tag));
          if (duplicate) return;
          const PICTURES = await uploads.finish();
          await save({ ...values, PICTURES }, form.getIdempotencyKey(tag));
        });
        if (duplicate) setDuplicateTag(true);
        else if (done) saved(values);
      }),

    /**
     * Clears the form, so that the user can add another animal. Only the fields in `kept` keep
     * their values.
     */
    clear(kept: readonly (keyof AnimalFormValues)[]) {
      const last = form.getValues();
      form.reset({
        ...initialAnimalFormValues(),
        ...Object.fromEntries(kept.map((name) => [name, last[name]])),
      });
      pictures.removeAll();
    },
    focusEarTag() {
      scrollToTop();
      form.focus('VISUAL_ID');
    },
  };
}

export type AnimalFormState = ReturnType<typeof useAnimalForm>;
