import { StyleSheet, View } from 'react-native';
import { ActivityChip, ActivityTile } from '@/components/activities/ActivityTile';
import { EarTag } from '@/components/animals/EarTag';
import { useLargeText } from '@/components/largeText';
import { Card } from '@/components/records/Card';
import { Chip, Chips } from '@/components/records/Chip';
import { type Fact, Facts } from '@/components/records/Facts';
import { Row } from '@/components/records/Row';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';
import { activityList } from '@/constants/activities';
import { animalStatusColor } from '@/constants/animals';
import { colors } from '@/constants/colors';
import { statusIds } from '@/constants/ids';
import { useTranslate } from '@/localization/i18n';
import { Held, Section } from './Section';

const nothing = () => undefined;
const tag = { visualId: 'A-104', colorId: 2, colorCode: colors.yellow };

const AnimalChips = () => (
  <Chips>
    <Chip icon="cow" iconColor={colors.CowSvg} text="Cow" />
    <Chip dot={animalStatusColor(statusIds.Active)} text={['Active', 'Pregnant']} />
  </Chips>
);

export const Rows = () => (
  <Section title="Rows">
    <View>
      <Row
        picture={<ActivityTile kind="weaning" />}
        title="Weaning"
        right={<Chip text="New" background={colors.lightBlue100} color={tone.link} />}
        onPress={nothing}
      />
      <Row title="Home Paddock" onPress={nothing}>
        <Chips>
          <Chip dot={colors.active} text="62 animals" />
          <Chip icon="fence" text="153 Acres" />
        </Chips>
      </Row>
      <Row
        title="The long meadow behind the old barn, as far as the second creek"
        text="A second line that says more than one line of a small phone can hold"
        onPress={nothing}
      />
      <Row title="Milk sales" right={<Text variant="item">$48,220</Text>} />
      <Held start={true}>
        {(chosen, choose) => (
          <Row
            title="North Meadow"
            text="42 animals"
            chosen={chosen}
            multiple
            onPress={() => choose(!chosen)}
          />
        )}
      </Held>
    </View>
  </Section>
);

export const Cards = () => (
  <Section title="Cards">
    <View style={styles.ground}>
      <Card>
        <Text variant="item">It only tells</Text>
        <AnimalChips />
      </Card>
      <Card onPress={nothing}>
        <Text variant="item">It can be pressed</Text>
        <AnimalChips />
      </Card>
      <Held start={true}>
        {(chosen, choose) => (
          <Card chosen={chosen} onPress={() => choose(!chosen)}>
            <Text variant="item">It can be chosen</Text>
            <AnimalChips />
          </Card>
        )}
      </Held>
    </View>
  </Section>
);

export const AllChips = () => (
  <Section title="Chips">
    <Chips>
      <Chip text="A word" />
      <Chip icon="bull" iconColor={colors.bullSVGColor} text="Bull" />
      <Chip dot={animalStatusColor(statusIds.Sold)} text="Sold" />
      <Chip dot={animalStatusColor(statusIds.Active)} text={['Active', false, 'Open']} />
      <Chip label="Due" text={['05 Mar, 2026', '5:00 PM']} />
      <Chip picture={<EarTag animal={tag} />} text={tag.visualId} />
      <Chip text="New" background={colors.lightBlue100} color={tone.link} />
      <ActivityChip type={{ activityKey: 'Treatment', name: 'NEW_TREATMENT' }} />
      <Chip label="Birth weight" text="88 lb on the twenty-second of August, at the old barn" />
    </Chips>
  </Section>
);

const facts: Fact[] = [
  { label: 'Ear Tag', value: 'A-104' },
  { label: 'Ear Tag Color', value: <EarTag animal={tag} /> },
  { label: 'Expected Calving Date', value: '12 Mar, 2026' },
  { label: 'Weaning Weight', value: undefined },
  { label: 'Status', value: <Chip dot={colors.active} text="Active" /> },
  { label: 'Notes', value: 'Kicks when milked from the left. Calm on the way.', long: true },
];

export const AllFacts = () => (
  <Section title="Facts">
    <View style={styles.ground}>
      <Card>
        <Facts facts={facts} />
      </Card>
    </View>
    <Facts lines facts={facts} />
  </Section>
);

export function Activities() {
  const t = useTranslate();
  const width = useLargeText() ? '50%' : '25%';
  return (
    <Section title="Activities">
      <View style={styles.kinds}>
        {activityList().map(({ kind, titleKey }) => (
          <View key={kind} style={[styles.kind, { width }]}>
            <ActivityTile kind={kind} />
            <Text variant="label" style={styles.name}>
              {t(titleKey)}
            </Text>
          </View>
        ))}
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  ground: {
    gap: space.m,
    padding: space.m,
    borderRadius: radius.card,
    backgroundColor: tone.ground,
  },
  kinds: { flexDirection: 'row', flexWrap: 'wrap', rowGap: space.l },
  kind: { alignItems: 'center', gap: space.xs, paddingHorizontal: 2 },
  name: { textAlign: 'center' },
});
