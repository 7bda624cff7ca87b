import { animalTypeIds, statusIds } from '@/constants/serverIds';
import { database } from '@/database/database';
import type { DryCow, MilkingTime } from '@/store/rows';

/** `floor` takes the last day of a shorter month: two months before 30 April is 28 February. */
const calving = (shift = '+0 days') =>
  `datetime(expectedCalvingDate / 1000, 'unixepoch', '${shift}', 'floor')`;

/**
 * The cows that calve within two months, and so give no milk; the next to calve first. Where no
 * calving was recorded, the last one is reckoned from the next.
 */
export const getDryCows = (now = Date.now()) =>
  database.records<DryCow>(
    `SELECT sv_id AS cattleId, visualId AS cattleEarTag, colorId AS cattleColorId,
       expectedCalvingDate,
       coalesce(datetime(calved / 1000, 'unixepoch'), ${calving('-10 months')}) AS lastCalvingDate,
       ${calving('-2 months')} AS lactationStartDate,
       ${calving('-1 days')} AS lactationEndDate,
       abs(julianday(${calving('-10 months')}) - julianday(now)) AS daysFromToday
     FROM animal, (SELECT datetime(? / 1000, 'unixepoch') AS now)
     LEFT JOIN (
       SELECT animalId, max(activityDate) AS calved FROM calvingActivity
       WHERE animalId <> 0 GROUP BY animalId
     ) ON animalId = sv_id
     WHERE animalTypeId = ? AND animalStatusId = ? AND isDeleted = 0
       AND expectedCalvingDate <> 0
       AND ${calving('-2 months')} <= now AND ${calving()} > now
     ORDER BY daysFromToday DESC`,
    now,
    animalTypeIds.Cow,
    statusIds.Active,
  );

/** When the animals that give milk are to be milked again: half a day after the last time. */
export const getNextMilkingTimes = () =>
  database.records<MilkingTime>(
    `WITH due AS (
       SELECT animalId, max(activityCreatedOn) / 1000 + 12 * 3600 AS time
       FROM milkingSession WHERE animalId <> 0 GROUP BY animalId
     )
     SELECT strftime('%Y-%m-%dT00:00:00', time, 'unixepoch') AS dueDate,
       CAST(strftime('%H', time, 'unixepoch') AS INTEGER) AS dueTime,
       count(*) AS count,
       json_group_array(
         json_object('id', sv_id, 'colorCode', colorCode, 'visualId', visualId)
       ) AS cattle
     FROM due JOIN animal ON sv_id = animalId
     WHERE animalStatusId = ? AND isDeleted = 0
     GROUP BY dueDate, dueTime ORDER BY dueDate, dueTime`,
    statusIds.Active,
  );
