import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { useLargeText } from '@/components/largeText';
import { Card } from '@/components/records/Card';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { ACTIVITY_ID, kindOfType } from '@/constants/activities';
import { useTranslate } from '@/localization/i18n';
import { serverKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/rows';

/** What is done most days. By their names they stand so far down that one would have to scroll each time. */
const commonest = [
  ACTIVITY_ID.weightMeasurement,
  ACTIVITY_ID.pastureMovement,
  ACTIVITY_ID.treatment,
  ACTIVITY_ID.milkingSession,
];

interface Props {
  types: readonly ActivityType[];
  onChoose: (type: ActivityType) => void;
}

/** The commonest of these types, within reach of the thumb. */
export function Commonest({ types, onChoose }: Props) {
  const t = useTranslate();
  const large = useLargeText();
  return (
    <View style={styles.cards}>
      {commonest.flatMap((id) => {
        const type = types.find(({ sv_id }) => sv_id === id);
        if (!type) return [];
        return (
          <Card
            key={id}
            onPress={() => onChoose(type)}
            style={[styles.card, { flexBasis: large ? '100%' : '45%' }]}
          >
            <ActivityTile kind={kindOfType(id)} size={32} round />
            <Text variant="strong" style={styles.name}>
              {t(serverKey(type.name))}
            </Text>
          </Card>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  card: { flexDirection: 'row', alignItems: 'center', flexGrow: 1, padding: space.s },
  name: { flex: 1 },
});
