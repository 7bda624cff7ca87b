import { ActivityTile } from '@/components/activities/ActivityTile';
import { Chip } from '@/components/records/Chip';
import { Row } from '@/components/records/Row';
import { tone } from '@/components/theme';
import { toActivityKind } from '@/constants/activities';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/rows';

interface Props {
  type: ActivityType;
  chosen?: boolean;
  onPress: () => void;
}

/** A list row with the icon and name of an activity type. */
export function ActivityTypeRow({ type: { sv_id, name, isNew }, ...row }: Props) {
  const t = useTranslate();
  return (
    <Row
      {...row}
      picture={<ActivityTile kind={toActivityKind(sv_id)} />}
      title={t(toTranslationKey(name))}
      right={isNew && <Chip text={t('NEW')} background={tone.ground} color={tone.link} />}
    />
  );
}
