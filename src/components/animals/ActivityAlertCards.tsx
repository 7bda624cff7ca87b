import { StyleSheet, View } from 'react-native';
import { findActivityKindById } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { type Translate, toTranslationKey } from '@/localization/translationKey';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { ActivityType, AnimalAlert } from '@/store/recordTypes';
import { ActivityChip } from '../activities/ActivityIcon';
import { Button, ButtonRow } from '../Button';
import { Card } from '../records/Card';
import {
  CardCarouselSection,
  type DashboardSectionProps,
  EmptyCard,
} from '../records/DashboardSection';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';
import { AnimalCardHeader } from './AnimalCardHeader';
import { AnimalFactLines } from './AnimalFactLines';

interface Props extends DashboardSectionProps {
  alerts: readonly AnimalAlert[];
  onPerform: (alert: AnimalAlert, activity: ActivityType) => unknown;
  onIgnore: (alert: AnimalAlert) => unknown;
}

/**
 * Returns the text that explains why an activity is due. The translation key contains the activity
 * type's name.
 */
function reasonFor({ sv_id, name }: ActivityType, t: Translate) {
  const keys = [name, findActivityKindById(sv_id)?.name].map((typeName) =>
    toTranslationKey(`${typeName?.toUpperCase()}_DASHBOARD_CARD_DESCRIPTION`),
  );
  const existingKey = keys.find((key) => t(key) !== key);
  return existingKey && t(existingKey);
}

/**
 * Cards for activities that are due for single animals. The user can perform or ignore each one.
 * `<ActivityAlertCards title={t('ACTIVITY_ALERTS')} alerts={alerts} … />`
 */
export function ActivityAlertCards({ alerts, onPerform, onIgnore, ...widget }: Props) {
  const t = useTranslate();
  const types = useActivityTypes();
  const largeText = useHasLargeText();

  const card = (alert: AnimalAlert) => {
    const type = types.find(({ sv_id }) => sv_id === alert.taskTypeDesc);
    const reason = type && reasonFor(type, t);
    const accessibleName = [alert.visualId, type && t(toTranslationKey(type.name))]
      .filter(Boolean)
      .join(', ');
    return (
      <Card style={styles.card}>
        <AnimalCardHeader animal={alert}>{type && <ActivityChip type={type} />}</AnimalCardHeader>
        {type && <AnimalFactLines animal={alert} activity={type} dashboard />}
        {reason && <Text numberOfLines={largeText ? undefined : 5}>{reason}</Text>}
        <View style={styles.buttons}>
          <ButtonRow>
            <Button
              look="secondary"
              label={t('IGNORE')}
              aria-label={`${t('IGNORE')}: ${accessibleName}`}
              onPress={() => onIgnore(alert)}
              style={styles.button}
            />
            {type && (
              <Button
                label={t('PERFORM')}
                aria-label={`${t('PERFORM')}: ${accessibleName}`}
                onPress={() => onPerform(alert, type)}
                style={styles.button}
              />
            )}
          </ButtonRow>
        </View>
      </Card>
    );
  };

  return (
    <CardCarouselSection
      {...widget}
      items={alerts}
      keyOf={({ id, taskTypeDesc }) => `${id} ${taskTypeDesc}`}
      card={card}
      empty={<EmptyCard illustration="calendar" text={t('NO_ACTIVITY_ALERTS')} />}
    />
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: spacing.s + 2 },
  // Keeps the buttons at the bottom of the card, also if the text is short.
  buttons: {
    marginTop: 'auto',
    paddingTop: spacing.s + 2,
    borderTopWidth: 1,
    borderTopColor: themeColors.line,
  },
  button: { paddingHorizontal: spacing.s },
});
