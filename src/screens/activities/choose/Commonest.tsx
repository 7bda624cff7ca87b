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

/** What is done most days. By their names they would stand so far down that one has to scroll each time. */
const mostDays: (number | null)[] = [
  ACTIVITY_ID.weightMeasurement,
  ACTIVITY_ID.pastureMovement,
  ACTIVITY_ID.treatment,
  ACTIVITY_ID.milkingSession,
];

export const isCommon = ({ sv_id }: ActivityType) => mostDays.includes(sv_id);

interface Props {
  types: readonly ActivityType[];
  onChoose: (type: ActivityType) => void;
}

/** What stands before the other types, within reach of the thumb. */
export function Commonest({ types, onChoose }: Props) {
  const t = useTranslate();
  const large = useLargeText();
  return (
    <View style={styles.cards}>
      {types.map((type) => (
        <Card
          key={type.id}
          onPress={() => onChoose(type)}
          style={[styles.card, { flexBasis: large ? '100%' : '45%' }]}
        >
          <ActivityTile kind={kindOfType(type.sv_id)} size={32} round />
          <Text variant="strong" style={styles.name}>
            {t(serverKey(type.name))}
          </Text>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  card: { flexDirection: 'row', alignItems: 'center', flexGrow: 1, padding: space.s },
  name: { flex: 1 },
});
