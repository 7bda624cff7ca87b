/*
 * Draws the walkthrough's sample screens from shared components with made-up animals, counts and
 * dates, and hands them out by name through samples. Herd frames the three cattle samples and Form
 * the two entry samples, while TabBar forms the footer of those that show tabs. A sample wraps the
 * part its step speaks of in Anchored, which passes the view to the function in the Anchor
 * context, so a provider above the sample learns what to point at. Labels are translated at render
 * time, so they follow the chosen language.
 */
import { type ComponentRef, createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { FormButtons } from '@/components/FormButtons';
import { type Field, Fields, useFields } from '@/components/fields/Fields';
import { SearchField } from '@/components/fields/SearchField';
import { Header } from '@/components/Header';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Card } from '@/components/records/Card';
import { Row } from '@/components/records/Row';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { radius, size, space, tone } from '@/components/theme';
import { type ActivityKind, activityList } from '@/constants/activities';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { Animal } from '@/store/rows';
import { formatDate, formatDate_MMM_YY } from '@/utils/dates';

// Screens with sample content, drawn from the same parts as the real ones. Nothing in them responds.

export type Part = ComponentRef<typeof View>;

/** Takes the part of a sample that its step speaks of. */
export const Anchor = createContext<(part: Part | null) => void>(() => {});
/**
 * The context function serves as the ref itself: React calls it with the view after mounting and
 * with null when the sample goes away. If a provider passes a new function on each render, React
 * calls the old one with null and the new one with the view again, so a stable function avoids
 * needless calls. Without collapsable set to false, Android may drop this View from the native
 * tree.
 */
const Anchored = ({ children }: { children: ReactNode }) => (
  <View ref={useContext(Anchor)} collapsable={false}>
    {children}
  </View>
);

const nothing = () => {};

const TAG = '14395';
function SampleAnimal() {
  const t = useTranslate();
  // Ids and names have to be kept in step by hand: type 2 goes with COW and status 1 with ACTIVE,
  // as in the pills of AddAnimal. The cast hides the missing fields of Animal from the compiler,
  // so reading one of them gives undefined.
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
  return <AnimalCard animal={animal} onPress={nothing} onChoose={nothing} />;
}

/**
 * The order here is the order on screen. Each first entry is the label's translation key, the
 * React key and the value that focused is compared with, so it must be unique.
 */
const tabs: [TranslationKey, IconName][] = [
  ['DASHBOARD', 'dashboard'],
  ['CATTLE', 'cow'],
  ['ACTIVITIES', 'add'],
  ['HISTORY', 'history'],
  ['NOTIFICATION', 'bell'],
];

/**
 * Colours the focused tab as a link and the others quietly. With anchored set, the focused tab is
 * also the one reported through Anchor, so a sample cannot point at one tab while focusing
 * another.
 */
function TabBar({ focused, anchored }: { focused: TranslationKey; anchored?: boolean }) {
  const t = useTranslate();
  return (
    <View style={styles.tabs}>
      {tabs.map(([name, icon]) => {
        const color = name === focused ? tone.link : tone.quiet;
        const tab = (
          <View style={styles.tab}>
            <Icon name={icon} color={color} />
            <Text variant="tiny" color={color} numberOfLines={1} fixed>
              {t(name)}
            </Text>
          </View>
        );
        return (
          <View key={name} style={styles.cell}>
            {anchored && name === focused ? <Anchored>{tab}</Anchored> : tab}
          </View>
        );
      })}
    </View>
  );
}

/**
 * Kind, number of animals and date of each card, newest first. Months count from 0, so new
 * Date(2022, 4, 11) is 11 May 2022 and the other two fall in April. The kind is also the React
 * key, so it may appear only once.
 */
const latest: [ActivityKind, number, Date][] = [
  ['pastureMovement', 45, new Date(2022, 4, 11)],
  ['pregnancyCheck', 10, new Date(2022, 3, 9)],
  ['weightMeasurement', 23, new Date(2022, 3, 1)],
];

/**
 * The footer focuses CATTLE although this is the dashboard, because TabBar can anchor only the
 * focused tab and the step points at the cattle tab.
 */
function Dashboard() {
  const t = useTranslate();
  const tiles: [number, TranslationKey, IconName][] = [
    [31, 'PASTURE', 'fence'],
    [16, 'GROUP', 'group'],
    [109, 'USER', 'workers'],
  ];
  return (
    <Screen
      tinted
      header={<Header onMenu={nothing} />}
      footer={<TabBar focused="CATTLE" anchored />}
    >
      <View>
        <Text variant="display">{t('FRESH_GROUP')}</Text>
        <Text variant="caption">{`${t('LAST_SYNC')} ${t('SAMPLE_SYNC')}`}</Text>
      </View>
      <Text variant="title">{t('LATEST_ACTIVITIES')}</Text>
      {latest.map(([kind, count, date]) => (
        <Card key={kind}>
          <View style={styles.line}>
            <ActivityTile kind={kind} />
            <View style={styles.texts}>
              <Name kind={kind} />
              <Text variant="caption">{`${t('COUNT')}: ${count} | ${formatDate(date)}`}</Text>
            </View>
          </View>
        </Card>
      ))}
      <View style={styles.line}>
        {tiles.map(([count, name, icon]) => (
          <View key={name} style={styles.cell}>
            <Card>
              <Icon name={icon} color={tone.link} />
              <Text variant="title">{count}</Text>
              <Text variant="caption">{t(name)}</Text>
            </Card>
          </View>
        ))}
      </View>
    </Screen>
  );
}

function Name({ kind }: { kind: ActivityKind }) {
  const t = useTranslate();
  // Finds the title by searching the activity list for the kind. If there is no match, the empty
  // object leaves titleKey undefined, and the Text is drawn without content instead of
  // destructuring failing.
  const { titleKey } = activityList().find((one) => one.kind === kind) ?? {};
  return <Text variant="item">{titleKey && t(titleKey)}</Text>;
}

/**
 * Keeps header and search field the same across the herd samples, so that going from one step to
 * the next seems to change only the list and the footer.
 */
const Herd = ({ footer, children }: { footer: ReactNode; children: ReactNode }) => {
  const t = useTranslate();
  return (
    <Screen header={<Header title={t('SINGLE_CATTLE')} onBack={nothing} />} footer={footer}>
      <SearchField value="" onChange={nothing} placeholder={t('SEARCH_BY_VISUAL_ID')} />
      {children}
    </Screen>
  );
};

/**
 * The button is part of the footer so that its absolute position is measured from there. Only the
 * button is anchored; the TabBar beside it omits anchored, so a single view is reported.
 */
function NoCattle() {
  const t = useTranslate();
  return (
    <Herd
      footer={
        <>
          <View style={styles.corner}>
            <Anchored>
              <Button icon="plus" label={t('ADD_ANIMAL')} onPress={nothing} />
            </Anchored>
          </View>
          <TabBar focused="CATTLE" />
        </>
      }
    >
      <EmptyState
        scene="animals"
        message={t('NO_ANIMAL_FOUND')}
        description={t('NO_ANIMAL_FOUND_DESCRIPTION')}
      />
    </Herd>
  );
}

const Cattle = () => (
  <Herd footer={<TabBar focused="CATTLE" />}>
    <Anchored>
      <SampleAnimal />
    </Anchored>
  </Herd>
);

/**
 * Focuses ACTIVITIES above an unchanged herd, since the focused tab is the one that can be
 * anchored.
 */
const ToActivities = () => (
  <Herd footer={<TabBar focused="ACTIVITIES" anchored />}>
    <SampleAnimal />
  </Herd>
);

function Activities() {
  const t = useTranslate();
  const row = ({ kind, titleKey }: ReturnType<typeof activityList>[number]) => (
    <Row key={kind} picture={<ActivityTile kind={kind} />} title={t(titleKey)} onPress={nothing} />
  );
  // Only the first activity is anchored, so the list's order decides which one the step points at.
  // The check on first below covers an empty list.
  const [first, ...others] = activityList();
  return (
    <Screen
      header={<Header title={t('CHOOSE_ACTIVITY')} onMenu={nothing} />}
      footer={<TabBar focused="ACTIVITIES" />}
    >
      <View>
        <Anchored>{first && row(first)}</Anchored>
        {others.map(row)}
      </View>
    </Screen>
  );
}

type Sample = Record<string, unknown>;

function Form({
  title,
  start,
  fields,
}: {
  title: TranslationKey;
  start: Sample;
  fields: Field<Sample>[];
}) {
  const t = useTranslate();
  // The starting values are keyed by field name. A field without an entry, such as every field of
  // AddAnimal, starts with no value.
  const form = useFields<Sample>({ start });
  return (
    <Screen
      header={<Header title={t(title)} onBack={nothing} />}
      footer={<FormButtons saveLabel={t('SAVE')} onSave={nothing} onCancel={nothing} />}
    >
      <Fields form={form} fields={fields} />
    </Screen>
  );
}

/**
 * The translation key serves as both the field's name and its label. Because more is spread last,
 * it can replace any default: field('MOVEMENT_DATE', { control: 'date' }) turns the text control
 * into a date control and stays required.
 */
const field = (name: TranslationKey, more: object = {}) =>
  ({ name, label: name, control: 'text', required: true, ...more }) as unknown as Field<Sample>;

function AddAnimal() {
  const t = useTranslate();
  // Numbers the options from 1 in argument order, so pills('ACTIVE', 'DEAD', 'REFERENCE') gives
  // ACTIVE id 1 and REFERENCE id 3.
  const pills = (...names: TranslationKey[]) => ({
    control: 'pills',
    options: names.map((name, at) => ({ id: at + 1, name: t(name) })),
  });
  return (
    <Form
      title="ADD_ANIMAL"
      start={{}}
      fields={[
        field('VISUAL_ID'),
        field('TYPE', pills('BULL', 'COW', 'CALF')),
        field('STATUS', pills('ACTIVE', 'DEAD', 'REFERENCE')),
        field('BREED'),
        field('PASTURES'),
        field('GROUP'),
      ]}
    />
  );
}

/**
 * Needs no translation hook of its own, because Form translates the title and the fields carry
 * only keys. The date is read while rendering, so the sample shows the current day.
 */
const Movement = () => (
  <Form
    title="PASTURE_MOVEMENT"
    start={{ MOVEMENT_DATE: new Date() }}
    fields={[
      field('MOVEMENT_TO'),
      field('MOVEMENT_DATE', { control: 'date' }),
      field('MOVEMENT_BY'),
      field('PURPOSE_OF_MOVEMENT'),
    ]}
  />
);

/**
 * Shows one month with a single activity. Leaving out the day makes new Date(2021, 9) the first of
 * October 2021, of which only month and year are wanted. The count replaces the first dollar sign
 * in the translated text; a string pattern is matched literally, so it needs no escaping, but a
 * translation without that sign would show no number.
 */
function Timeline() {
  const t = useTranslate();
  return (
    <Screen tinted header={<Header title={TAG} onBack={nothing} />}>
      <Anchored>
        <Card>
          <Text variant="item" color={tone.link}>
            {formatDate_MMM_YY(new Date(2021, 9))}
          </Text>
          <Text variant="caption">{t('COUNT_ACTIVITY').replace('$', '1')}</Text>
          <Row
            picture={<ActivityTile kind="pastureMovement" />}
            title={t('PASTURE_MOVEMENT')}
            text={`${t('MOVE_TO')} ${t('PASTURE')} 1 ${t('FROM')} ${t('PASTURE')} 2`}
            onPress={nothing}
          />
        </Card>
      </Anchored>
    </Screen>
  );
}

export const samples = {
  dashboard: Dashboard,
  noCattle: NoCattle,
  addAnimal: AddAnimal,
  cattle: Cattle,
  toActivities: ToActivities,
  activities: Activities,
  movement: Movement,
  timeline: Timeline,
};
export type SampleName = keyof typeof samples;

/**
 * The 100% in corner is measured against the parent's height, which places the button directly
 * above the footer, and paddingBottom adds the gap. In texts, flex lets the text take the width
 * left beside the icon and wrap there.
 */
const styles = StyleSheet.create({
  tabs: { flexDirection: 'row' },
  cell: { flex: 1 },
  tab: {
    alignItems: 'center',
    gap: space.xs,
    minHeight: size.touch,
    paddingVertical: space.xs,
    borderRadius: radius.field,
    backgroundColor: tone.page,
  },
  corner: { position: 'absolute', right: space.l, bottom: '100%', paddingBottom: space.edge },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  texts: { flex: 1 },
});
