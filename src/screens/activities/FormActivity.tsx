import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ActivityForm } from '@/components/activityForm/ActivityForm';
import type { Question } from '@/components/activityForm/parseFormDefinition';
import type { Values } from '@/components/activityForm/rules';
import { useActivityForm } from '@/components/activityForm/useActivityForm';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { Screen } from '@/components/Screen';
import { activityById, activityKinds, activityNameToStore } from '@/constants/activities';
import type { FormActivity as Saved } from '@/core/activities/mechanism/formKind';
import { kindsByName } from '@/core/activities/syncedKinds';
import { getForm } from '@/core/forms/actions';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useUnits, useUser } from '@/store/hooks';
import type { ActivityType, FormDefinition } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { type DateValue, withCurrentTime } from '@/utils/dates';
import { useActivityParams } from '../navigation';
import type { ActivityParams } from '../routes';
import { ActivityFrame } from './ActivityFrame';
import { amountPerAnimalText } from './amountPerAnimalText';
import { type FormKind, formKindOptions, valuePerAnimal } from './formKindOptions';
import { Treatment } from './kinds/Treatment';
import { type ActivityRecorder, recordActivity } from './recordActivity';

/** The day of the work, as each kind keeps it. What has no date was done now. */
const dates = {
  now: () => new Date(),
  dayAtThisTime: (picked: DateValue) => withCurrentTime(picked || new Date()),
  picked: (picked: DateValue) => picked || new Date(),
};

/**
 * The screen of every activity whose form the back end defines, also of those that it has invented
 * since: what kind it is comes with the activity type that was chosen.
 */
function FormActivity({ kind }: { kind: FormKind }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { activity, currentActivity = activity } = useActivityParams();
  const known = activityKinds[kind];
  const formKey = activity?.formKey || known.formKey;
  const title =
    kind === 'treatment' && currentActivity?.name
      ? t(toTranslationKey(currentActivity.name))
      : t(known.titleKey);
  const [isMissing, setMissing] = useState(false);

  useEffect(() => {
    dispatch(getForm(formKey))
      .catch(console.log)
      .then((found) => setMissing(!found));
  }, [dispatch, formKey]);

  // The store may hold the form of another activity: of the one before, or of one that a push has
  // opened over this screen. What was typed here outlives that.
  const stored = useAppSelector(({ form }) =>
    form.forms?.dataKey === formKey ? form.forms : undefined,
  );
  const [definition, setDefinition] = useState(stored);
  if (stored && stored !== definition) setDefinition(stored);
  // Stays when a sync brings the form meanwhile, or what was typed would be lost.
  if (isMissing && formKey === activityKinds.treatment.formKey) return <Treatment />;
  if (definition) return <Filled kind={kind} title={title} definition={definition} />;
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

interface FilledProps {
  kind: FormKind;
  title: string;
  definition: FormDefinition;
}

function Filled({ kind, title, definition }: FilledProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const user = useUser();
  const opener = useActivityParams();
  const current = opener.currentActivity ?? opener.activity;
  const units = useUnits();
  const form = useActivityForm(definition);
  const known = activityKinds[kind];
  const {
    date,
    finishesTask: completesOpener,
    dividedFields: shares = [],
    extraProperties: extend,
    toFinanceRecord: money,
  } = formKindOptions[kind];
  const recorder = kindsByName[kind] as unknown as ActivityRecorder<Saved>;

  const record = (given: Values) => {
    const { selectedAnimals = [], activity, currentActivity = activity } = opener;
    const count = selectedAnimals.length;
    const values = { ...given };
    for (const field of shares)
      if (field in values) values[field] = valuePerAnimal(field, values, count);
    const done = dates[date](given.ActivityDate as DateValue);
    // Treatments also stand for the kinds that this application does not know.
    const type = kind === 'treatment' ? currentActivity : undefined;
    const answers = form.answers(values);
    const saved: Saved = {
      animals: selectedAnimals.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id })),
      activityFormData: answers,
      formDataKey: definition.dataKey,
      userId: user.id,
      activityTypeId: type?.sv_id ?? known.id,
      activityType: type?.name ?? activityNameToStore(known, t),
      activityDate: done,
      movementDate: done,
      activityCreatedOn: new Date(),
      notes: String(given.Notes ?? ''),
      money: money?.(answers, count, user.fullName),
      ...extend?.(answers, definition),
    };
    const own: Partial<ActivityParams> = { selectedAnimals };
    return dispatch(
      recordActivity({
        kind: known,
        message: type && successOf(type, count),
        activity: saved,
        recorder,
        screenParams: completesOpener ? { ...opener, currentActivity } : own,
      }),
    );
  };

  const eachHas = ({ dataKey, unit }: Question, total: unknown) => {
    if (!shares.some((field) => field === dataKey)) return undefined;
    const count = opener.selectedAnimals?.length ?? 0;
    return amountPerAnimalText(t, { total, count, unit, decimals: dataKey === 'Cost' ? 2 : 3 });
  };

  /** In the words that the back end has sent for it, if any. */
  const successOf = ({ name, sv_id }: ActivityType, count: number) => {
    const key = `${name?.toUpperCase()}_${count > 1 ? 'ACTIVITIES' : 'ACTIVITY'}_PERFORM_SUCCESS_MESSAGE`;
    const text = t(toTranslationKey(key));
    if (text !== key) return text;
    return activityById(sv_id) ? undefined : t('ACTIVITY_SUCCESSFUL');
  };

  return (
    <ActivityFrame title={title} form={form} record={record}>
      <ActivityForm
        form={form}
        units={units}
        hint={eachHas}
        activityKey={kind === 'treatment' ? current?.activityKey || known.route : undefined}
      />
    </ActivityFrame>
  );
}

/** For the routes of the kinds: `MilkingSession`, `Treatment` and so on. */
export const createFormActivityScreen = (kind: FormKind) => () => <FormActivity kind={kind} />;
