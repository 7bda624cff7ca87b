import { StyleSheet, View } from 'react-native';
import { type ActivityKind, activityByKey } from '@/constants/activities';
import { activityGround } from '@/constants/activityFamilies';
import { useTranslate } from '@/localization/i18n';
import { serverKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/rows';
import { Icon } from '../icons/Icon';
import { Chip } from '../records/Chip';
import { radius, tone } from '../theme';

interface Props {
  kind: ActivityKind;
  size?: number;
  /** On cards; in lists and details it has corners. */
  round?: boolean;
}

/** Stands for a kind of activity, beside its name. `<ActivityTile kind="weaning" />` */
export function ActivityTile({ kind, size = 40, round = false }: Props) {
  return (
    <View
      style={[
        styles.tile,
        {
          width: size,
          height: size,
          borderRadius: round ? radius.full : size * 0.28,
          backgroundColor: activityGround(kind),
        },
      ]}
    >
      <Icon name={kind} size={Math.round(size * 0.58)} color={tone.title} />
    </View>
  );
}

/** The name of a type of activity on the ground of its family. `<ActivityChip type={type} />` */
export function ActivityChip({ type }: { type: Pick<ActivityType, 'activityKey' | 'name'> }) {
  const t = useTranslate();
  const kind = activityByKey(type.activityKey)?.kind;
  return (
    <Chip icon={kind} text={t(serverKey(type.name))} background={kind && activityGround(kind)} />
  );
}

const styles = StyleSheet.create({
  tile: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
});
