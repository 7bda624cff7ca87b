import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { Chip } from '@/components/records/Chip';
import { RecordListRow } from '@/components/records/RecordListRow';
import { themeColors } from '@/components/theme';
import { getActivityKindOrTreatment } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { ActivityType } from '@/store/recordTypes';

interface Props {
  type: ActivityType;
  chosen?: boolean;
  onPress: () => void;
}

/** A list row with the icon and name of an activity type. */
export function ActivityTypeRow({ type: { sv_id, name, isNew }, ...row }: Props) {
  const t = useTranslate();
  return (
    <RecordListRow
      {...row}
      picture={<ActivityIcon kind={getActivityKindOrTreatment(sv_id)} />}
      title={t(toTranslationKey(name))}
      right={
        isNew && <Chip text={t('NEW')} background={themeColors.ground} color={themeColors.link} />
      }
    />
  );
}
