import { useNavigation } from '@react-navigation/native';
import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FloatingButton } from '@/components/FloatingButton';
import { Header } from '@/components/Header';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { IconButton } from '@/components/IconButton';
import { Icon } from '@/components/icons/Icon';
import { Screen } from '@/components/Screen';
import { ListSheet } from '@/components/sheets/ListSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { useTranslate } from '@/localization/i18n';
import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { openRoute } from '../navigation';
import { DayView } from './DayView';
import { MonthView } from './MonthView';
import { SwipePager } from './SwipePager';
import {
  getAdjacentDate,
  getMonthTitle,
  schedulerViewIds,
  type SchedulerViewId as ViewType,
} from './schedulerViews';
import { TaskListSheet } from './TaskListSheet';
import { useTasksByDay } from './useTasksByDay';
import { WeekView } from './WeekView';

const CALENDER_LIST = (t: Translate) =>
  toChoices(
    t,
    [schedulerViewIds.day, 'DAY'],
    [schedulerViewIds.week, 'WEEK'],
    [schedulerViewIds.month, 'MONTH'],
  );

const views = {
  [schedulerViewIds.month]: MonthView,
  [schedulerViewIds.week]: WeekView,
  [schedulerViewIds.day]: DayView,
};

/** Calendar with the ranch's tasks by month, week or day. */
export function SchedulerScreen() {
  const t = useTranslate();
  const { goBack } = useNavigation();
  const now = new Date(useCurrentTime());
  const [view, setView] = useState<ViewType>(schedulerViewIds.week);
  const [day, setDay] = useState(() => new Date());
  const [choosing, setChoosing] = useState(false);
  /** The tasks of a day or an hour that the bottom sheet lists. */
  const [sheetTasks, setSheetTasks] = useState<CalendarTask[]>([]);
  const [sheetOpen, setSheetOpen] = useState(false);
  // Drawing a full week takes long. Therefore, the calendar is drawn with a short delay, while the
  // buttons and the name of the month react at once.
  const tasksOf = useDeferredValue(useTasksByDay(day));
  const deferredDay = useDeferredValue(day);
  const choices = CALENDER_LIST(t);
  const CurrentView = views[useDeferredValue(view)];
  const changePeriod = (by: 1 | -1) => setDay(getAdjacentDate(view, day, by));

  return (
    <Screen
      scroll={false}
      wide
      header={<Header title={t('SCHEDULER')} onBack={goBack} bottomLine={false} />}
    >
      <View style={styles.controls}>
        <View style={styles.period}>
          <IconButton icon="left" label={t('PREVIOUS')} onPress={() => changePeriod(-1)} />
          <Text variant="item" role="status">
            {getMonthTitle(view, day, now, t)}
          </Text>
          <IconButton icon="right" label={t('NEXT')} onPress={() => changePeriod(1)} />
        </View>
        <View style={styles.pills}>
          <Touchable onPress={() => setDay(new Date())} style={styles.pill}>
            <Text>{t('TODAY')}</Text>
          </Touchable>
          <Touchable onPress={() => setChoosing(true)} aria-expanded={choosing} style={styles.pill}>
            <Text>{choices.find(({ sv_id }) => sv_id === view)?.name}</Text>
            <Icon name="down" size={20} color={themeColors.title} />
          </Touchable>
        </View>
      </View>
      <SwipePager onStep={changePeriod} page={deferredDay}>
        <CurrentView
          day={deferredDay}
          tasksOf={tasksOf}
          onDay={(chosen) => {
            setDay(chosen);
            setView(schedulerViewIds.day);
          }}
          onMore={(tasks) => {
            setSheetTasks(tasks);
            setSheetOpen(true);
          }}
        />
      </SwipePager>
      <FloatingButton
        icon="plus"
        label={t('CREATE_EVENT')}
        onPress={() => {
          openRoute('CreateEvent');
          getOffBoarding(OFFBOARDING_EVENT_INFO.calendar_event.create_event_click);
        }}
      />
      <TaskListSheet open={sheetOpen} onClose={() => setSheetOpen(false)} tasks={sheetTasks} />
      <ListSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        title={t('CALENDER_TYPE')}
        hideSearch
        options={choices}
        isChosen={({ sv_id }) => sv_id === view}
        onPick={({ sv_id }) => {
          setView(sv_id as ViewType);
          setChoosing(false);
        }}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  controls: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: spacing.s,
    paddingHorizontal: spacing.m,
    paddingBottom: spacing.s,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  period: { flexGrow: 1, marginLeft: -spacing.m, flexDirection: 'row', alignItems: 'center' },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.s },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: size.touch,
    paddingHorizontal: spacing.m,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
});
