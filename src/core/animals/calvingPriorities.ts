import { colors } from '@/constants/colors';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { type DateValue, parseDateValue } from '@/utils/dates';

interface Priority {
  /** Whole months that are left at least. */
  months: number;
  text: TranslationKey;
  priorityBgColor: string;
  cardBgColor: string;
}

/** From the least urgent to the most; a date that cannot be read counts as overdue. */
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

/** Whole months between two local days; a day too few makes it a month less. */
const monthsBetween = (from: Date, to: Date) =>
  (to.getFullYear() - from.getFullYear()) * 12 +
  (to.getMonth() - from.getMonth()) -
  (to.getDate() < from.getDate() ? 1 : 0);

interface Expecting {
  /** When the calendar asks for her calving: it decides on the priority. */
  dueDate: DateValue;
  expectedCalvingDate?: DateValue;
  created_at: DateValue;
}

const time = (date: DateValue) => parseDateValue(date).getTime() || 0;
const calves = ({ expectedCalvingDate, dueDate }: Expecting) =>
  time(expectedCalvingDate || dueDate);

/**
 * Cows by how soon they calve, the most urgent first, each with its priority and its colours; of
 * those that calve together the newest record is first.
 */
export function addCalvingPriorities<Cow extends Expecting>(cows: Cow[], t: Translate) {
  const now = new Date();
  return cows
    .map((cow) => {
      const left = monthsBetween(now, parseDateValue(cow.dueDate));
      const found = priorities.findIndex(({ months }) => left >= months);
      const { text, priorityBgColor, cardBgColor } = priorities[found] ?? critical;
      const urgency = found < 0 ? priorities.length : found;
      return { urgency, cow: { ...cow, priority: t(text), priorityBgColor, cardBgColor } };
    })
    .sort(
      (a, b) =>
        b.urgency - a.urgency ||
        calves(a.cow) - calves(b.cow) ||
        time(b.cow.created_at) - time(a.cow.created_at),
    )
    .map(({ cow }) => cow);
}
