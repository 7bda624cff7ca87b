import { useState } from 'react';
import { useFields, usePreset } from '@/components/fields/Fields';
import { useChanged } from '@/components/fields/useChanged';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useLeaveGuard } from '@/components/hooks/useLeaveGuard';
import { usePictures } from '@/components/pictures/usePictures';
import { usePictureUploads } from '@/components/pictures/usePictureUploads';
import { OFFBOARDING_EVENT_INFO } from '@/constants/events';
import { isTagTaken } from '@/core/animals/find';
import type { AnimalForm } from '@/core/animals/form';
import { initialAnimalFormValues } from '@/core/animals/formValues';
import { getOffBoarding } from '@/services/analytics/events';
import { useEarTagColors, usePreference } from '@/store/hooks';
import type { Animal } from '@/store/rows';
import type { AnimalFormContext } from './animalFields';

interface Options
  extends Pick<AnimalFormContext, 'mode' | 'start'>,
    Partial<Pick<AnimalFormContext, 'isFirst'>> {
  /** The stored animal that is changed. */
  animal?: Animal;
  /** Begins with the colour that most of the ranch's tags have. */
  usualColor?: boolean;
  /** Other animals than those of the register that may bear the tag. */
  isTaken?: (tag: string) => boolean;
}

/** The form of an animal, wherever one is entered: `AnimalFormScreen` draws it. */
export function useAnimalForm({
  mode,
  start,
  animal,
  isFirst = false,
  usualColor = mode === 'add',
  isTaken = () => false,
}: Options) {
  const form = useFields<AnimalForm>({ start, eager: true, keepsHidden: true });
  const [stored] = useState(animal?.media ?? []);
  const pictures = usePictures(stored);
  const uploads = usePictureUploads(pictures.pictures, stored);
  const { attempt, busy, say, finish, finished, toast } = useAttempt();
  const [isRepeated, setRepeated] = useState(false);
  const tagsRepeat = usePreference('AllowDuplicateEarTag');
  const id = animal?.id ?? '';

  const colors = useEarTagColors();
  const usual = colors.find(({ sv_id }) => sv_id === colors[0]?.defaultColorId)?.sv_id;
  usePreset(form, 'EAR_TAG_COLOR_ID', usualColor ? usual : undefined);

  const idsOf = (list: readonly { id: unknown }[]) => list.map((picture) => picture.id).join();
  const changed = useChanged(form) || idsOf(pictures.pictures) !== idsOf(stored);

  const toTag = () => form.scrollRef.current?.scrollTo({ y: 0, animated: false });

  const isUsed = async (tag: string) => isTaken(tag) || (await isTagTaken(tag, { id }));

  return {
    form,
    given: { mode, start, id, isFirst },
    pictures,
    uploads,
    busy,
    say,
    finish,
    finished,
    toast,
    guard: useLeaveGuard({ unsaved: changed && !finished }),
    /** Another animal has the tag that was to be saved. */
    isRepeated,
    forgetRepeated() {
      setRepeated(false);
      toTag();
    },

    /** Saves once everything is right and every picture has arrived; `saved` follows only then. */
    submit: (
      save: (values: AnimalForm, idempotencyKey: string) => unknown,
      saved: (values: AnimalForm) => void,
    ) =>
      form.submit(async (values, key) => {
        getOffBoarding(OFFBOARDING_EVENT_INFO.animal_save);
        let repeated = false;
        const done = await attempt('animal: save', async () => {
          repeated = !tagsRepeat && (await isUsed(values.VISUAL_ID ?? ''));
          if (!repeated) await save({ ...values, PICTURES: await uploads.finish() }, key);
        });
        if (repeated) setRepeated(true);
        else if (done) saved(values);
      }),

    /** Clears the form for the next animal, which keeps only the fields in `kept`. */
    clear(kept: readonly (keyof AnimalForm)[]) {
      const last = form.getValues();
      form.reset({
        ...initialAnimalFormValues(),
        ...Object.fromEntries(kept.map((name) => [name, last[name]])),
      });
      pictures.removeAll();
    },
    /** Back to the ear tag, with which every animal begins. */
    begin() {
      toTag();
      form.focus('VISUAL_ID');
    },
  };
}

export type AnimalFormState = ReturnType<typeof useAnimalForm>;
