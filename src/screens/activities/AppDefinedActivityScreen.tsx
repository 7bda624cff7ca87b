import type { FieldValues } from 'react-hook-form';
import {
  type FieldDefinition,
  FormFields,
  type FormFieldsState,
} from '@/components/fields/FormFields';
import {
  type ActivityKind,
  activityKinds,
  getActivityNameToStore,
} from '@/constants/activityKinds';
import type { AnimalReference } from '@/core/activities/mechanism/activityKindDefinition';
import type { syncedActivityKindsByName } from '@/core/activities/syncedActivityKinds';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useActivityParams } from '../navigation';
import { ActivityScreenFrame, type ActivityScreenFrameProps } from './ActivityScreenFrame';
import { getActivityRecorder, recordActivity } from './recordActivity';

type SavedActivity<Kind extends ActivityKind> = Parameters<
  (typeof syncedActivityKindsByName)[Kind]['add']
>[0];

/** Properties of an activity that `AppDefinedActivityScreen` sets for all kinds of activity. */
type AddedProperties = 'userId' | 'activityType' | 'activityTypeId' | 'activityCreatedOn';

interface Props<Kind extends ActivityKind, Values extends FieldValues>
  extends ActivityScreenFrameProps {
  kind: Kind;
  form: FormFieldsState<Values>;
  fields: readonly FieldDefinition<Values>[];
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
export function AppDefinedActivityScreen<Kind extends ActivityKind, Values extends FieldValues>({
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
      activityType: getActivityNameToStore(description, t),
      activityTypeId: description.id,
      activityCreatedOn: new Date(),
    } as SavedActivity<Kind>;
    return dispatch(
      recordActivity({
        kind: description,
        activity: savedActivity,
        recorder: getActivityRecorder<SavedActivity<Kind>>(kind),
        screenParams,
        afterwards,
      }),
    );
  };

  return (
    <ActivityScreenFrame {...frame} title={t(description.titleKey)} form={form} record={record}>
      <FormFields form={form} fields={fields} />
      {children}
    </ActivityScreenFrame>
  );
}
