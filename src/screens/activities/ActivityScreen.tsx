import type { FieldValues } from 'react-hook-form';
import { type Field, Fields, type FieldsForm } from '@/components/fields/Fields';
import { type ActivityKind, activityKinds, activityNameToStore } from '@/constants/activities';
import type { AnimalReference } from '@/core/activities/mechanism/definition';
import { kindsByName } from '@/core/activities/syncedKinds';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useActivityParams } from '../navigation';
import { ActivityFrame, type FrameProps } from './ActivityFrame';
import { type ActivityRecorder, recordActivity } from './recordActivity';

type Saved<Kind extends ActivityKind> = Parameters<(typeof kindsByName)[Kind]['add']>[0];

/** What the frame adds to each activity by itself. */
type Common = 'userId' | 'activityType' | 'activityTypeId' | 'activityCreatedOn';

interface Props<Kind extends ActivityKind, Values extends FieldValues> extends FrameProps {
  kind: Kind;
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  /** The activity that is recorded from what was filled in, for the chosen animals. */
  activity: (
    values: Values,
    animals: AnimalReference[],
    rows: Animal[],
  ) => Omit<Saved<Kind>, Common>;
  /** What this kind does once it is stored. */
  afterwards?: () => unknown;
}

/**
 * The screen of a kind of activity with fields of its own; `children` stand below them.
 * `Castration.tsx` is one to copy.
 */
export function ActivityScreen<Kind extends ActivityKind, Values extends FieldValues>({
  kind,
  form,
  fields,
  activity,
  afterwards,
  children,
  ...frame
}: Props<Kind, Values>) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const opener = useActivityParams();
  const userId = useAppSelector(({ user }) => user.userInfo?.id ?? 0);
  const description = activityKinds[kind];
  // The compiler can't follow that a kind saves what it has itself described.
  const recorder = kindsByName[kind] as unknown as ActivityRecorder<Saved<Kind>>;

  const record = (values: Values) => {
    const { selectedAnimals = [] } = opener;
    const subjects = selectedAnimals.map(({ id, sv_id, visualId }) => ({
      id: sv_id,
      animalLocalId: id,
      visualId: visualId ?? '',
    }));
    const filled = {
      ...activity(values, subjects, selectedAnimals),
      userId,
      activityType: activityNameToStore(description, t),
      activityTypeId: description.id,
      activityCreatedOn: new Date(),
    } as Saved<Kind>;
    return dispatch(
      recordActivity({
        kind: description,
        activity: filled,
        recorder,
        screenParams: opener,
        afterwards,
      }),
    );
  };

  return (
    <ActivityFrame {...frame} title={t(description.titleKey)} form={form} record={record}>
      <Fields form={form} fields={fields} />
      {children}
    </ActivityFrame>
  );
}
