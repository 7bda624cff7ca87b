import { colors } from '@/constants/colors';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { type DateValue, parseDateValue } from '@/utils/parseDates';

interface Priority {
  /** The smallest number of whole months until the calving for which a cow has this priority. */
  months: number;
  text: TranslationKey;
  priorityBgColor: string;
  cardBgColor: string;
}

/**
 * The priorities of calvings, from the least to the most urgent. A calving date that can't be read
 * counts as overdue.
 */
const priorities: Priority[] = [
  {
    months: 2,
    text: 'LOW_PRIORITY',
    priorityBgColor: colors.activeInput,
    cardBgColor: colors.activeInputLightGreen,
  },
  {
    months: 1,
    text: 'MEDIUM_PRIORITY',
    priorityBgColor: colors.refrence,
    cardBgColor: colors.referenceLightBlue,
  },
  {
    months: 0,
    text: 'HIGH_PRIORITY',
    priorityBgColor: colors.priorityBgColor,
    cardBgColor: colors.cardBgColor,
  },
];
const critical: Omit<Priority, 'months'> = {
  text: 'CRITICAL_PRIORITY',
  priorityBgColor: colors.dateDanger,
  cardBgColor: colors.dateDangerLight,
};

/** Returns the number of whole months between two days. An incomplete month does not count. */
const monthsBetween = (from: Date, to: Date) =>
  (to.getFullYear() - from.getFullYear()) * 12 +
  (to.getMonth() - from.getMonth()) -
  (to.getDate() < from.getDate() ? 1 : 0);

interface PregnantCow {
  /** The due date of the calving task in the calendar. It determines the priority of the cow. */
  dueDate: DateValue;
  expectedCalvingDate?: DateValue;
  created_at: DateValue;
}

const toMilliseconds = (date: DateValue) => parseDateValue(date).getTime() || 0;
const getCalvingTime = ({ expectedCalvingDate, dueDate }: PregnantCow) =>
  toMilliseconds(expectedCalvingDate || dueDate);

/**
 * Sorts cows by priority and then by calving date, the most urgent first, and adds the priority and
 * its colours to each cow. Of cows with the same calving date, the one that was added last comes
 * first.
 */
export function addCalvingPriorities<Cow extends PregnantCow>(cows: Cow[], t: Translate) {
  const now = new Date();
  return cows
    .map((cow) => {
      const monthsLeft = monthsBetween(now, parseDateValue(cow.dueDate));
      const priorityIndex = priorities.findIndex(({ months }) => monthsLeft >= months);
      const { text, priorityBgColor, cardBgColor } = priorities[priorityIndex] ?? critical;
      const urgency = priorityIndex < 0 ? priorities.length : priorityIndex;
      return { urgency, cow: { ...cow, priority: t(text), priorityBgColor, cardBgColor } };
    })
    .sort(
      (a, b) =>
        b.urgency - a.urgency ||
        getCalvingTime(a.cow) - getCalvingTime(b.cow) ||
        toMilliseconds(b.cow.created_at) - toMilliseconds(a.cow.created_at),
    )
    .map(({ cow }) => cow);
}
