/*
 * Assembles the still screens of the guided tour and offers them by name in sampleScreens. Herd is
 * the common frame of the three cattle screens, and Form is that of the two entry screens; the
 * other screens lay themselves out. Labels are translated while rendering, whereas the tag number,
 * ids and timeline dates are constants. The samples tell one story, since the animal on the card
 * and the movement in the timeline are what the entry screens would have recorded. A screen marks
 * the part to point at by wrapping it in Highlighted.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { FormButtons } from '@/components/FormButtons';
import { type Field, Fields, useFields } from '@/components/fields/Fields';
import { SearchField } from '@/components/fields/SearchField';
import { Header } from '@/components/Header';
import { IconButton } from '@/components/IconButton';
import { Row } from '@/components/records/Row';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';
import { activityList } from '@/constants/activities';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { Animal } from '@/store/rows';
import { DayLabel, MonthHeader } from '../activities/history/MonthList';
import { SampleDashboard } from './SampleDashboard';
import { Highlighted, noop, SampleTabBar } from './sampleParts';

// Screens with sample data for the guided tour, built from the same components as the real screens.
// Users can only press the switch above the dashboard's chart of animals.

const TAG = '14395';
/**
 * The object is built during rendering because its names come from the translation hook. It fills
 * in only some fields, and the cast through unknown silences the type check, so a field that
 * AnimalCard starts to read must be added here by hand or it will be undefined.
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
  return <AnimalCard animal={animal} onPress={noop} onChoose={noop} />;
}

/**
 * Takes the footer from outside because that is where the three herd screens differ most: one adds
 * a button above the tabs, and another highlights a tab. The search field gets a constant value,
 * so no search state is kept here.
 */
const Herd = ({ footer, children }: { footer: ReactNode; children: ReactNode }) => {
  const t = useTranslate();
  return (
    <Screen
      header={
        <Header
          title={t('SINGLE_CATTLE')}
          onBack={noop}
          right={<IconButton icon="filter" label={t('FILTERS')} onPress={noop} />}
        />
      }
      footer={footer}
    >
      <SearchField value="" onChange={noop} placeholder={t('SEARCH_BY_VISUAL_ID')} />
      {children}
    </Screen>
  );
};

/**
 * The add button sits in the footer rather than in the list, so that the corner style can place it
 * relative to the footer's edge. The wrapper with that style stays outside Highlighted, which
 * keeps the highlighted part to the button without the padding below it.
 */
function NoCattle() {
  const t = useTranslate();
  return (
    <Herd
      footer={
        <>
          <View style={styles.corner}>
            <Highlighted>
              <Button icon="plus" label={t('ADD_ANIMAL')} onPress={noop} />
            </Highlighted>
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
    <Highlighted>
      <SampleAnimal />
    </Highlighted>
  </Herd>
);

/**
 * Still shows the herd, but moves the focus to ACTIVITIES, the tab that this step asks the user to
 * press.
 */
const ToActivities = () => (
  <Herd footer={<SampleTabBar focused="ACTIVITIES" highlighted />}>
    <SampleAnimal />
  </Herd>
);

function Activities() {
  const t = useTranslate();
  const row = ({ kind, titleKey }: ReturnType<typeof activityList>[number]) => (
    <Row key={kind} picture={<ActivityTile kind={kind} />} title={t(titleKey)} onPress={noop} />
  );
  // The first kind is split off so that it alone is highlighted. With an empty list, first is
  // undefined, the highlighted part has no content and no other rows follow.
  const [first, ...others] = activityList();
  return (
    <Screen
      header={<Header title={t('CHOOSE_ACTIVITY')} onMenu={noop} />}
      footer={<SampleTabBar focused="ACTIVITIES" />}
    >
      <View>
        <Highlighted>{first && row(first)}</Highlighted>
        {others.map(row)}
      </View>
    </Screen>
  );
}

type Sample = Record<string, unknown>;

interface FormProps {
  title: TranslationKey;
  start: Sample;
  fields: Field<Sample>[];
  children?: ReactNode;
}

function Form({ title, start, fields, children }: FormProps) {
  const t = useTranslate();
  // The values in start are matched to fields by name, so each key must equal the name given to
  // field, as MOVEMENT_DATE does in Movement.
  const form = useFields<Sample>({ defaultValues: start });
  return (
    <Screen
      header={<Header title={t(title)} onBack={noop} />}
      footer={<FormButtons saved onSave={noop} onCancel={noop} />}
    >
      <Fields form={form} fields={fields} />
      {children}
    </Screen>
  );
}

/** Returns a disabled form field for a sample screen. */
const field = (name: TranslationKey, more: object = {}) =>
  ({ name, label: name, required: true, disabled: true, ...more }) as unknown as Field<Sample>;

function AddAnimal() {
  const t = useTranslate();
  // Ids count from 1 in the order of the names: BULL, COW and CALF become 1, 2 and 3. This agrees
  // with SampleAnimal, where a cow has animalTypeId 2 and the active status is 1, so changing the
  // order here breaks that match.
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
        <Text color={tone.link} style={styles.link}>
          {t('ADD_DETAILS')}
        </Text>
      </Text>
    </Form>
  );
}

function Movement() {
  const t = useTranslate();
  // Joins the translated word and a number into finished text, here for pasture 1, which is also
  // the destination in the timeline's movement.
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
  // Months count from 0 in Date, so 9 is October. A day past the end of the month rolls over:
  // october(32) is 1 November 2021 at midnight local time, which closes the range that october(1)
  // opens.
  const october = (day: number) => new Date(2021, 9, day).getTime();
  // Listed from newest to oldest and drawn in that order without sorting. The day doubles as the
  // row's key, so two entries must not share one.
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
    <Screen tinted header={<Header title={TAG} onBack={noop} />}>
      <Highlighted>
        <MonthHeader
          month={{ start: october(1), end: october(32), count: done.length }}
          open
          onPress={noop}
        />
        <View style={styles.month}>
          {done.map(({ day, ...row }) => (
            <Row key={day} picture={<DayLabel date={october(day)} />} {...row} onPress={noop} />
          ))}
        </View>
      </Highlighted>
    </Screen>
  );
}

export const sampleScreens = {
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
 * Derived from the map, so adding or renaming a screen changes the allowed names without a second
 * list to maintain.
 */
export type SampleScreenName = keyof typeof sampleScreens;

/**
 * In corner, a bottom of 100% puts the box's lower edge at the top edge of its parent, so the
 * button floats above the footer whatever its height. The bottom padding then lifts it clear of
 * that edge.
 */
const styles = StyleSheet.create({
  corner: { position: 'absolute', right: space.l, bottom: '100%', paddingBottom: space.edge },
  more: { textAlign: 'center' },
  link: { textDecorationLine: 'underline' },
  month: {
    paddingHorizontal: space.m,
    borderBottomLeftRadius: radius.card,
    borderBottomRightRadius: radius.card,
    backgroundColor: tone.page,
  },
});
