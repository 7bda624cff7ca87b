import type { ComponentProps } from 'react';
import { type ActivityKind, activityByKey } from '@/constants/activities';
import { activityColor } from '@/constants/activityColors';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/rows';
import { Icon } from '../icons/Icon';
import { Chip } from '../records/Chip';
import { Tile } from '../records/Tile';
import { tone } from '../theme';

interface Props extends Pick<ComponentProps<typeof Tile>, 'size' | 'round'> {
  kind: ActivityKind;
}

/** The icon of an activity kind on a coloured tile. `<ActivityTile kind="weaning" />` */
export const ActivityTile = ({ kind, size = 40, round }: Props) => (
  <Tile size={size} round={round} background={activityColor(kind)}>
    <Icon name={kind} size={Math.round(size * 0.58)} color={tone.title} />
  </Tile>
);

/**
 * A chip with the icon and name of an activity type, in the colour of its family.
 * `<ActivityChip type={type} />`
 */
export function ActivityChip({ type }: { type: Pick<ActivityType, 'activityKey' | 'name'> }) {
  const t = useTranslate();
  const kind = activityByKey(type.activityKey)?.kind;
  return (
    <Chip
      icon={kind}
      text={t(toTranslationKey(type.name))}
      background={kind && activityColor(kind)}
    />
  );
}
