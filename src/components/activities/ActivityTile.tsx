import { StyleSheet, View } from 'react-native';
import { type ActivityKind, activityKinds } from '@/constants/activities';
import { activityGround } from '@/constants/activityFamilies';
import { useTranslate } from '@/localization/i18n';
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

/** A kind's name on the ground of its family. `<ActivityChip kind="weaning" />` */
export function ActivityChip({ kind }: Pick<Props, 'kind'>) {
  const t = useTranslate();
  return (
    <Chip icon={kind} text={t(activityKinds[kind].titleKey)} background={activityGround(kind)} />
  );
}

const styles = StyleSheet.create({
  tile: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
});
