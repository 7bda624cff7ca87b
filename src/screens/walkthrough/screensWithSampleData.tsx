/*
 * Provides the guided tour's screens under the names that the steps in walkthroughSteps refer to.
 * Each step picks a key of screensWithSampleData, and the component behind it draws a fixed scene
 * with handlers that do nothing. Where a step points at something, the scene wraps it in
 * HighlightedControl, which reports the view through the context. AddAnimal and Movement wrap
 * nothing, which fits their steps: these have no place, so the explanation goes in the middle.
 * Herd and Form hold the layout that related scenes share.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { FormButtons } from '@/components/FormButtons';
import { type FieldDefinition, FormFields, useFormFields } from '@/components/fields/FormFields';
import { SearchField } from '@/components/fields/SearchField';
import { Header } from '@/components/Header';
import { IconButton } from '@/components/IconButton';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { cornerRadius, spacing, themeColors } from '@/components/theme';
import { getAllActivityKinds } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { Animal } from '@/store/recordTypes';
import { DayLabel, MonthHeader } from '../activities/history/ActivitiesByMonth';
import { SampleDashboard } from './SampleDashboard';
import { doNothing, HighlightedControl, SampleTabBar } from './sampleComponents';

// Screens with sample data for the guided tour, built from the same components as the real screens.
// Users can only press the switch above the dashboard's chart of animals.

const TAG = '14395';
/**
 * Stands for the animal that the tour pretends was just added, so it appears in both Cattle and
 * ToActivities. Type 2 and status 1 match the positions of COW and ACTIVE in the pills of
 * AddAnimal. Because of the cast, the compiler does not report a missing field when AnimalCard
 * comes to need one.
 */
function SampleAnimal() {
  const t = useTranslate();
  const animal = {
    id: TAG,
    visualId: TAG,
    animalTypeId: 2,
    animalType: t('COW'),
    animalStatusId: 1,
    animalStatus: t('ACTIVE'),
    breedStatusId: 3,
    breedStatusName: t('PREGNANT'),
  } as unknown as Animal;
  return <AnimalCard animal={animal} onPress={doNothing} onChoose={doNothing} />;
}

/**
 * Frames the three herd scenes, which pass in only their footer and list. The search field's value
 * never changes, as its handler ignores what is typed.
 */
const Herd = ({ footer, children }: { footer: ReactNode; children: ReactNode }) => {
  const t = useTranslate();
  return (
    <Screen
      header={
        <Header
          title={t('SINGLE_CATTLE')}
          onBack={doNothing}
          right={<IconButton icon="filter" label={t('FILTERS')} onPress={doNothing} />}
        />
      }
      footer={footer}
    >
      <SearchField value="" onChange={doNothing} placeholder={t('SEARCH_BY_VISUAL_ID')} />
      {children}
    </Screen>
  );
};

/**
 * Highlights the add button alone: the tab bar below it leaves out highlighted, so no second view
 * reaches the same callback. The positioned View lies outside HighlightedControl, so its padding
 * does not enlarge the highlighted area.
 */
function NoCattle() {
  const t = useTranslate();
  return (
    <Herd
      footer={
        <>
          <View style={styles.corner}>
            <HighlightedControl>
              <Button icon="plus" label={t('ADD_ANIMAL')} onPress={doNothing} />
            </HighlightedControl>
          </View>
          <SampleTabBar focused="CATTLE" />
        </>
      }
    >
      <EmptyState
        illustration="animals"
        message={t('NO_ANIMAL_FOUND')}
        description={t('NO_ANIMAL_FOUND_DESCRIPTION')}
      />
    </Herd>
  );
}

const Cattle = () => (
  <Herd footer={<SampleTabBar focused="CATTLE" />}>
    <HighlightedControl>
      <SampleAnimal />
    </HighlightedControl>
  </Herd>
);

/**
 * ACTIVITIES is focused while the herd is still on show, because SampleTabBar highlights only the
 * focused tab and the step asks for that one.
 */
const ToActivities = () => (
  <Herd footer={<SampleTabBar focused="ACTIVITIES" highlighted />}>
    <SampleAnimal />
  </Herd>
);

function Activities() {
  const t = useTranslate();
  const row = ({ kind, titleKey }: ReturnType<typeof getAllActivityKinds>[number]) => (
    <RecordListRow
      key={kind}
      picture={<ActivityIcon kind={kind} />}
      title={t(titleKey)}
      onPress={doNothing}
    />
  );
  // The step for this scene is titled PASTURE_MOVEMENT but the highlight goes to whichever kind
  // comes first, so the two agree only while that activity heads the list. An empty list gives an
  // empty highlighted part and no rows.
  const [first, ...others] = getAllActivityKinds();
  return (
    <Screen
      header={<Header title={t('CHOOSE_ACTIVITY')} onMenu={doNothing} />}
      footer={<SampleTabBar focused="ACTIVITIES" />}
    >
      <View>
        <HighlightedControl>{first && row(first)}</HighlightedControl>
        {others.map(row)}
      </View>
    </Screen>
  );
}

type Sample = Record<string, unknown>;

interface FormProps {
  title: TranslationKey;
  start: Sample;
  fields: FieldDefinition<Sample>[];
  children?: ReactNode;
}

/**
 * Used for scenes that are looked at, not filled in: fields made by field are disabled, and the
 * buttons are drawn as saved, for which the test expects a disabled Save button. Children follow
 * the fields, as the line about more details does in AddAnimal.
 */
function Form({ title, start, fields, children }: FormProps) {
  const t = useTranslate();
  const form = useFormFields<Sample>({ defaultValues: start });
  return (
    <Screen
      header={<Header title={t(title)} onBack={doNothing} />}
      footer={<FormButtons saved onSave={doNothing} onCancel={doNothing} />}
    >
      <FormFields form={form} fields={fields} />
      {children}
    </Screen>
  );
}

/** Returns a disabled form field for a sample screen. */
const field = (name: TranslationKey, more: object = {}) =>
  ({
    name,
    label: name,
    required: true,
    disabled: true,
    ...more,
  }) as unknown as FieldDefinition<Sample>;

function AddAnimal() {
  const t = useTranslate();
  // Turns names into numbered choices, starting at 1: the array position 0 of BULL becomes id 1,
  // COW 2 and CALF 3. The result is spread over the defaults in field and so sets the control
  // there.
  const pills = (...names: TranslationKey[]) => ({
    control: 'pills',
    options: names.map((name, at) => ({ id: at + 1, name: t(name) })),
  });
  return (
    <Form
      title="ADD_ANIMAL"
      start={{}}
      fields={[
        field('VISUAL_ID', { placeholder: 'VISUAL_ID' }),
        field('EID', { placeholder: 'EID', required: false }),
        field('TYPE', pills('BULL', 'COW', 'CALF')),
        field('STATUS', pills('ACTIVE', 'DEAD', 'REFERENCE')),
        field('BREED', { placeholder: 'SELECT_BREED' }),
        field('PASTURES', { placeholder: 'SELECT_PASTURE' }),
        field('GROUP', { placeholder: 'SELECT_GROUP' }),
      ]}
    >
      <Text style={styles.more}>
        {t('ADD_MORE_INFORMATION')}{' '}
        <Text color={themeColors.link} style={styles.link}>
          {t('ADD_DETAILS')}
        </Text>
      </Text>
    </Form>
  );
}

/**
 * NOTES and MOVEMENT_DATE open with values because start has entries under those names; the other
 * three show the placeholder. NOTES also passes required as false, which overrides the default in
 * field.
 */
function Movement() {
  const t = useTranslate();
  const placeholder = `${t('PASTURE')} 1`;
  return (
    <Form
      title="PASTURE_MOVEMENT"
      start={{ MOVEMENT_DATE: new Date(), NOTES: t('SAMPLE_NOTES') }}
      fields={[
        field('MOVEMENT_TO', { placeholder }),
        field('MOVEMENT_DATE', { control: 'date' }),
        field('MOVEMENT_BY', { placeholder }),
        field('PURPOSE_OF_MOVEMENT', { placeholder }),
        field('NOTES', { control: 'notes', placeholder: 'NOTES_PLACEHOLDER', required: false }),
      ]}
    />
  );
}

function Timeline() {
  const t = useTranslate();
  // Gives local midnight in milliseconds. Date counts months from 0, so 9 means October, and day
  // 32 overflows to 1 November 2021, which saves spelling out the next month for the end of the
  // range.
  const october = (day: number) => new Date(2021, 9, day).getTime();
  // Newest first, as nothing sorts these later. Only the movement has a text; the other rows pass
  // none. The header's count comes from the length, 3 here, so it stays right when an entry is
  // added, but each day must be unique because it is the key.
  const done = [
    {
      day: 23,
      title: t('PASTURE_MOVEMENT'),
      text: `${t('MOVE_TO')} ${t('PASTURE')} 1 ${t('FROM')} ${t('PASTURE')} 2`,
    },
    { day: 12, title: t('PREGNANCY_CHECK') },
    { day: 4, title: t('WEIGHT_MANAGEMENT') },
  ];
  return (
    <Screen tinted header={<Header title={TAG} onBack={doNothing} />}>
      <HighlightedControl>
        <MonthHeader
          month={{ start: october(1), end: october(32), count: done.length }}
          open
          onPress={doNothing}
        />
        <View style={styles.month}>
          {done.map(({ day, ...row }) => (
            <RecordListRow
              key={day}
              picture={<DayLabel date={october(day)} />}
              {...row}
              onPress={doNothing}
            />
          ))}
        </View>
      </HighlightedControl>
    </Screen>
  );
}

export const screensWithSampleData = {
  dashboard: SampleDashboard,
  noCattle: NoCattle,
  addAnimal: AddAnimal,
  cattle: Cattle,
  toActivities: ToActivities,
  activities: Activities,
  movement: Movement,
  timeline: Timeline,
};
/**
 * WalkthroughStep uses this type for its sample, so a step that names a screen not in the map
 * fails to compile.
 */
export type SampleScreenName = keyof typeof screensWithSampleData;

/**
 * The month style rounds only the lower corners, so that the rows can join the header above them.
 * In corner, the bottom of 100% sets the add button on top of the footer without knowing the
 * footer's height.
 */
const styles = StyleSheet.create({
  corner: { position: 'absolute', right: spacing.l, bottom: '100%', paddingBottom: spacing.edge },
  more: { textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
  month: {
    paddingHorizontal: spacing.m,
    borderBottomLeftRadius: cornerRadius.card,
    borderBottomRightRadius: cornerRadius.card,
    backgroundColor: themeColors.page,
  },
});
