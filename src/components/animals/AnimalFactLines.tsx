import { StyleSheet, View } from 'react-native';
import { getAnimalCardLines } from '@/core/animals/animalCardLines';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useUnits } from '@/store/ranchDataHooks';
import type { ActivityType, Animal } from '@/store/recordTypes';
import { findIconByServerName } from '../icons/findIconByServerName';
import { Icon } from '../icons/Icon';
import { Chip, ChipList } from '../records/Chip';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';

interface Props {
  animal: Partial<Animal>;
  /** The activity type for which the user selects animals. */
  activity: Pick<ActivityType, 'sv_id'>;
  dashboard?: boolean;
}

/**
 * Facts that help to select animals for an activity, such as age, weight, and the day on which the
 * activity was last done.
 */
export function AnimalFactLines({ animal, activity, dashboard = false }: Props) {
  const t = useTranslate();
  const units = useUnits();
  const type = useActivityTypes().find(({ sv_id }) => sv_id === activity.sv_id);
  const lines = getAnimalCardLines(animal, type, units, t, dashboard ? 'dashboard' : 'list').map(
    ({ icon, ...line }) => ({ ...line, icon: findIconByServerName(icon ?? '') }),
  );
  if (lines.length === 0) return null;
  if (dashboard)
    return (
      <ChipList>
        {lines.map((line) => (
          <Chip key={line.label + line.text} {...line} />
        ))}
      </ChipList>
    );
  // In a list of animals, all facts about an animal share one line, which wraps if it is too long.
  return (
    <View style={styles.line}>
      {lines.map(({ icon, label, text }) => (
        <View key={label + text} style={styles.fact}>
          {icon && !label && <Icon name={icon} size={14} color={themeColors.label} />}
          <Text variant="label">
            {label && `${label} `}
            <Text variant="label" color={themeColors.title}>
              {text}
            </Text>
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.s },
  fact: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, maxWidth: '100%' },
});
