import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { Screen } from '@/components/Screen';
import { ActivityForm } from '@/components/serverDefinedForm/ActivityForm';
import type { FormValues } from '@/components/serverDefinedForm/fieldRules';
import type { FormQuestion } from '@/components/serverDefinedForm/parseFormDefinition';
import { useActivityForm } from '@/components/serverDefinedForm/useActivityForm';
import {
  activityKinds,
  findActivityKindById,
  getActivityNameToStore,
} from '@/constants/activityKinds';
import type { FormActivity as SavedActivity } from '@/core/activities/mechanism/createFormActivityKind';
import { getForm } from '@/core/forms/readForm';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useUnits, useUser } from '@/store/ranchDataHooks';
import type { ActivityType, FormDefinition } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { addCurrentTimeOfDay } from '@/utils/dateArithmetic';
import type { DateValue } from '@/utils/parseDates';
import { useActivityParams } from '../navigation';
import { ActivityScreenFrame } from './ActivityScreenFrame';
import { getAmountPerAnimalText } from './amountPerAnimalText';
import { Treatment } from './kinds/TreatmentWithoutServerForm';
import { getActivityRecorder, recordActivity } from './recordActivity';
import {
  divideTotalAmongAnimals,
  type ServerDefinedFormKind,
  settingsByServerDefinedForm,
} from './settingsByServerDefinedForm';

/**
 * Converts the date that the user entered into the date of the activity. Without an entered date,
 * the activity gets the current time.
 */
const toActivityDate = {
  now: () => new Date(),
  dayAtThisTime: (picked: DateValue) => addCurrentTimeOfDay(picked || new Date()),
  picked: (picked: DateValue) => picked || new Date(),
};

/**
 * Screen for all activities whose form is defined by the server, including activity types that this
 * version of the app doesn't know.
 */
function FormActivity({ kind }: { kind: ServerDefinedFormKind }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { activity, currentActivity = activity } = useActivityParams();
  const kindDescription = activityKinds[kind];
  const formKey = activity?.formKey || kindDescription.formKey;
  const title =
    kind === 'treatment' && currentActivity?.name
      ? t(toTranslationKey(currentActivity.name))
      : t(kindDescription.titleKey);
  const [isMissing, setMissing] = useState(false);

  useEffect(() => {
    dispatch(getForm(formKey))
      .catch(console.log)
      .then((found) => setMissing(!found));
  }, [dispatch, formKey]);

  // The store holds only one form definition. While this screen is open, a push notification may
  // replace it with the form of another activity. Therefore, this screen keeps a copy of its own
  // form definition, so that the entered values are not lost.
  const stored = useAppSelector(({ form }) =>
    form.forms?.dataKey === formKey ? form.forms : undefined,
  );
  const [definition, setDefinition] = useState(stored);
  if (stored && stored !== definition) setDefinition(stored);
  // The app's built-in treatment form stays open even if a sync loads the server's form, because
  // switching forms would discard the entered values.
  if (isMissing && formKey === activityKinds.treatment.formKey) return <Treatment />;
  if (definition) return <LoadedForm kind={kind} title={title} definition={definition} />;
  return (
    <Screen header={<Header title={title} onBack={navigation.goBack} />}>
      {isMissing ? (
        <EmptyState
          illustration="list"
          message={t('FORM_MISSING')}
          description={t('FORM_MISSING_DESCRIPTION')}
        />
      ) : (
        <DelayedSpinner />
      )}
    </Screen>
  );
}

interface LoadedFormProps {
  kind: ServerDefinedFormKind;
  title: string;
  definition: FormDefinition;
}

function LoadedForm({ kind, title, definition }: LoadedFormProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const user = useUser();
  const screenParams = useActivityParams();
  const { selectedAnimals = [], activity, currentActivity = activity } = screenParams;
  const count = selectedAnimals.length;
  const units = useUnits();
  const form = useActivityForm(definition);
  const kindDescription = activityKinds[kind];
  const {
    date,
    dividedFields = [],
    fieldsPerAnimal = [],
    extraProperties,
    toFinanceRecord,
  } = settingsByServerDefinedForm[kind];

  const record = (entered: FormValues) => {
    const values = { ...entered };
    for (const field of dividedFields)
      if (field in values) values[field] = divideTotalAmongAnimals(field, values, count);
    const activityDate = toActivityDate[date](entered.ActivityDate as DateValue);
    // Activity types that this version of the app doesn't know are stored as treatments.
    const type = kind === 'treatment' ? currentActivity : undefined;
    const answers = form.answers(values);
    const saved: SavedActivity = {
      animals: selectedAnimals.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id })),
      activityFormData: answers,
      formDataKey: definition.dataKey,
      userId: user.id,
      activityTypeId: type?.sv_id ?? kindDescription.id,
      activityType: type?.name ?? getActivityNameToStore(kindDescription, t),
      activityDate,
      movementDate: activityDate,
      activityCreatedOn: new Date(),
      notes: String(entered.Notes ?? ''),
      money: toFinanceRecord?.(answers, count, user.fullName),
      ...extraProperties?.(answers, definition),
    };
    return dispatch(
      recordActivity({
        kind: kindDescription,
        message: type && successMessage(type),
        activity: saved,
        recorder: getActivityRecorder<SavedActivity>(kind),
        screenParams: { ...screenParams, currentActivity },
      }),
    );
  };

  const amountPerAnimalHint = ({ dataKey, unit }: FormQuestion, entered: unknown) => {
    const isPerAnimal = fieldsPerAnimal.includes(dataKey);
    if (!isPerAnimal && !dividedFields.some((field) => field === dataKey)) return undefined;
    return getAmountPerAnimalText(t, { entered, isPerAnimal, count, unit });
  };

  /**
   * Returns the server's success message for an activity type. If the server has none, returns a
   * general message for types that this version of the app doesn't know, and `undefined` for types
   * that it knows.
   */
  const successMessage = ({ name, sv_id }: ActivityType) => {
    const key = `${name?.toUpperCase()}_${count > 1 ? 'ACTIVITIES' : 'ACTIVITY'}_PERFORM_SUCCESS_MESSAGE`;
    const text = t(toTranslationKey(key));
    if (text !== key) return text;
    return findActivityKindById(sv_id) ? undefined : t('ACTIVITY_SUCCESSFUL');
  };

  return (
    <ActivityScreenFrame title={title} form={form} record={record}>
      <ActivityForm
        form={form}
        units={units}
        hint={amountPerAnimalHint}
        activityKey={
          kind === 'treatment' ? currentActivity?.activityKey || kindDescription.route : undefined
        }
      />
    </ActivityScreenFrame>
  );
}

/** Returns the screen component for a kind of activity whose form is defined by the server. */
export const createServerDefinedFormScreen = (kind: ServerDefinedFormKind) => () => (
  <FormActivity kind={kind} />
);
