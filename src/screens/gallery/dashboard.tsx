import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { Button } from '@/components/Button';
import { type Bar, Bars } from '@/components/charts/Bars';
import { Ring } from '@/components/charts/Ring';
import { Card } from '@/components/records/Card';
import { Chip, Chips } from '@/components/records/Chip';
import { CardsWidget, EmptyCard, Widget } from '@/components/records/Widget';
import { Steps } from '@/components/Steps';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';
import { colors } from '@/constants/colors';
import { Held, Section } from './Section';

const nothing = () => undefined;
const week = 'Mon Tue Wed Thu Fri Sat Sun'
  .split(' ')
  .map((label, at) => ({ label, value: [260, 280, 290, 3, 250, 285, 0][at] ?? 0 }));
const month: Bar[] = Array.from({ length: 30 }, (_, day) => ({
  label: `${day + 1} Mar`,
  value: 20 + ((day * 7) % 11),
}));

export const Charts = () => (
  <Section title="Charts">
    <Bars label="Milk production" bars={week} unit="L" />
    <Bars label="Milk production" bars={month} unit="L" />
    <Bars label="Milk production" bars={[]} unit="L" />
    <Ring
      label="Sale of cattle 20 %, location rent 2 %, product sales 78 %"
      slices={[
        { key: 1, amount: 20.48, color: colors.BullCalfSvg },
        { key: 2, amount: 1.46, color: colors.PastureRent },
        { key: 3, amount: 78.06, color: colors.bullSVGColor },
        { key: 4, amount: 0, color: colors.SteerSvg },
      ]}
    >
      <Text variant="label">Total Income</Text>
      <Text variant="title">$61.77K</Text>
    </Ring>
    <Ring label="Nothing" slices={[]}>
      <Text variant="label">Total Income</Text>
      <Text variant="title">$0</Text>
    </Ring>
  </Section>
);

const cows = ['A-098', 'A-117', 'B-031', 'C-208'];

export const Widgets = () => (
  <Section title="Widgets">
    <View style={styles.ground}>
      <CardsWidget
        title="Dry Period"
        loading
        items={cows}
        keyOf={(cow) => cow}
        card={(cow) => (
          <Card onPress={nothing}>
            <Text variant="title">{cow}</Text>
            <Chips>
              <Chip icon="calendar" label="Last Calving" text="07 May, 2025" />
              <Chip label="Lactation" text="07 Jan, 2026 - 06 Mar, 2026" />
            </Chips>
          </Card>
        )}
      />
      <CardsWidget
        title="Pregnant Cows"
        items={[]}
        keyOf={String}
        card={() => null}
        empty={
          <EmptyCard
            scene="calendar"
            text="No Cows marked as pregnant"
            action={
              <Button
                look="secondary"
                icon="pregnancyCheck"
                label="Mark as pregnant"
                onPress={nothing}
              />
            }
          />
        }
      />
      <Widget
        title="Latest Activities"
        action={<Button look="quiet" label="View all" onPress={nothing} />}
      >
        <Card>
          <ActivityTile kind="weightMeasurement" round size={32} />
          <Text variant="item">Weight Measurement</Text>
        </Card>
      </Widget>
    </View>
  </Section>
);

export const AllSteps = () => (
  <Section title="Steps">
    <Steps labels={['STEP 1', 'STEP 2']} current={0} />
    <Steps labels={['STEP 1', 'STEP 2']} current={1} />
    <Held start={1}>
      {(step, go) => <Steps labels={['Ranch', 'Places', 'Cattle']} current={step} onPress={go} />}
    </Held>
  </Section>
);

const styles = StyleSheet.create({
  ground: {
    gap: space.field,
    padding: space.edge,
    marginHorizontal: -space.edge,
    borderRadius: radius.card,
    backgroundColor: tone.ground,
  },
});
