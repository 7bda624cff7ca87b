import type { FieldValues } from 'react-hook-form';
import { type Field, Fields, type FieldsForm } from '@/components/fields/Fields';
import { type ActivityKind, activityKinds, activityNameToStore } from '@/constants/activities';
import type { AnimalReference } from '@/core/activities/mechanism/kindDefinition';
import type { kindsByName } from '@/core/activities/syncedKinds';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useActivityParams } from '../navigation';
import { ActivityFrame, type FrameProps } from './ActivityFrame';
import { recordActivity, recorderOf } from './recordActivity';

type SavedActivity<Kind extends ActivityKind> = Parameters<(typeof kindsByName)[Kind]['add']>[0];

/**
 * Properties of a recorded activity that `ActivityScreen` adds, so that the single screens don't
 * have to.
 */
type AddedProperties = 'userId' | 'activityType' | 'activityTypeId' | 'activityCreatedOn';

interface Props<Kind extends ActivityKind, Values extends FieldValues> extends FrameProps {
  kind: Kind;
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  /** Converts the form's values into the activity for the selected animals. */
  activity: (
    values: Values,
    animals: AnimalReference[],
    rows: Animal[],
  ) => Omit<SavedActivity<Kind>, AddedProperties>;
  /** Called after the activity was stored. */
  afterwards?: () => unknown;
}

/**
 * Screen for recording an activity whose form fields are defined in the app, not by the server.
 * `children` are shown below the fields. `Castration.tsx` is an example.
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
  const screenParams = useActivityParams();
  const userId = useAppSelector(({ user }) => user.userInfo?.id ?? 0);
  const description = activityKinds[kind];

  const record = (values: Values) => {
    const { selectedAnimals = [] } = screenParams;
    const animals = selectedAnimals.map(({ id, sv_id, visualId }) => ({
      id: sv_id,
      animalLocalId: id,
      visualId: visualId ?? '',
    }));
    const savedActivity = {
      ...activity(values, animals, selectedAnimals),
      userId,
      activityType: activityNameToStore(description, t),
      activityTypeId: description.id,
      activityCreatedOn: new Date(),
    } as SavedActivity<Kind>;
    return dispatch(
      recordActivity({
        kind: description,
        activity: savedActivity,
        recorder: recorderOf<SavedActivity<Kind>>(kind),
        screenParams,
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
