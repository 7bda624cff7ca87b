import type { ComponentProps } from 'react';
import { getActivityColor } from '@/components/activities/activityColors';
import { type ActivityKind, findActivityKindByKey } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/recordTypes';
import { Icon } from '../icons/Icon';
import { Chip } from '../records/Chip';
import { IconBackground } from '../records/IconBackground';
import { themeColors } from '../theme';

interface Props extends Pick<ComponentProps<typeof IconBackground>, 'size' | 'round'> {
  kind: ActivityKind;
}

/** The icon of an activity kind on a coloured tile. `<ActivityIcon kind="weaning" />` */
export const ActivityIcon = ({ kind, size = 40, round }: Props) => (
  <IconBackground size={size} round={round} background={getActivityColor(kind)}>
    <Icon name={kind} size={Math.round(size * 0.58)} color={themeColors.title} />
  </IconBackground>
);

/**
 * A chip with the icon and name of an activity type. Related types, such as treatment and
 * vaccination, have the same colour.
 * `<ActivityChip type={type} />`
 */
export function ActivityChip({ type }: { type: Pick<ActivityType, 'activityKey' | 'name'> }) {
  const t = useTranslate();
  const kind = findActivityKindByKey(type.activityKey)?.kind;
  return (
    <Chip
      icon={kind}
      text={t(toTranslationKey(type.name))}
      background={kind && getActivityColor(kind)}
    />
  );
}
