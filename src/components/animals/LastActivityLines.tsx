import { StyleSheet, View } from 'react-native';
import { animalCardLines } from '@/core/animals/animalCardLines';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useUnits } from '@/store/hooks';
import type { ActivityType, Animal } from '@/store/rows';
import { Icon } from '../icons/Icon';
import { iconByName } from '../icons/iconByName';
import { Chip, Chips } from '../records/Chip';
import { Text } from '../Text';
import { space, tone } from '../theme';

interface Props {
  animal: Partial<Animal>;
  /** The activity type for which the user selects animals. Only its server id is needed. */
  activity: Pick<ActivityType, 'sv_id'>;
  dashboard?: boolean;
}

/**
 * Facts that help to select animals for an activity, such as age, weight, and the day on which the activity
 * was last done.
 */
export function LastActivityLines({ animal, activity, dashboard = false }: Props) {
  const t = useTranslate();
  const units = useUnits();
  const type = useActivityTypes().find(({ sv_id }) => sv_id === activity.sv_id);
  const lines = animalCardLines(animal, type, units, t, dashboard ? 'dashboard' : 'list').map(
    ({ icon, ...line }) => ({ ...line, icon: iconByName(icon ?? '') }),
  );
  if (lines.length === 0) return null;
  if (dashboard)
    return (
      <Chips>
        {lines.map((line) => (
          <Chip key={line.label + line.text} {...line} />
        ))}
      </Chips>
    );
  // In a list of animals, all facts about an animal share one line, which wraps if it is too long.
  return (
    <View style={styles.line}>
      {lines.map(({ icon, label, text }) => (
        <View key={label + text} style={styles.fact}>
          {icon && !label && <Icon name={icon} size={14} color={tone.label} />}
          <Text variant="label">
            {label && `${label} `}
            <Text variant="label" color={tone.title}>
              {text}
            </Text>
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.xs, maxWidth: '100%' },
});
