import { animalTypeIds, statusIds } from '@/constants/animals';
import { database } from '@/database/database';
import type { CowsToMilkInHour, DryCow } from '@/store/recordTypes';

/**
 * Returns SQL for the expected calving date, moved by a period such as "-2 months". With `floor`,
 * two months before 30 April is the last day of February. Without `floor`, SQLite would return a
 * day in March.
 */
const calvingDateSql = (shift = '+0 days') =>
  `datetime(expectedCalvingDate / 1000, 'unixepoch', '${shift}', 'floor')`;

/**
 * Returns the cows that will calve within two months and are therefore not milked, next calving
 * first. If the previous calving of a cow was not recorded, the date of that calving is calculated
 * from the expected calving date.
 */
export const getDryCows = (now = Date.now()) =>
  database.records<DryCow>(
    `SELECT sv_id AS cattleId, visualId AS cattleEarTag, colorId AS cattleColorId,
       expectedCalvingDate,
       coalesce(datetime(calved / 1000, 'unixepoch'), ${calvingDateSql('-10 months')}) AS lastCalvingDate,
       ${calvingDateSql('-2 months')} AS lactationStartDate,
       ${calvingDateSql('-1 days')} AS lactationEndDate,
       abs(julianday(${calvingDateSql('-10 months')}) - julianday(now)) AS daysFromToday
     FROM animal, (SELECT datetime(? / 1000, 'unixepoch') AS now)
     LEFT JOIN (
       SELECT animalId, max(activityDate) AS calved FROM calvingActivity
       WHERE animalId <> 0 GROUP BY animalId
     ) ON animalId = sv_id
     WHERE animalTypeId = ? AND animalStatusId = ? AND isDeleted = 0
       AND expectedCalvingDate <> 0
       AND ${calvingDateSql('-2 months')} <= now AND ${calvingDateSql()} > now
     ORDER BY daysFromToday DESC`,
    now,
    animalTypeIds.Cow,
    statusIds.Active,
  );

/**
 * Returns the hours in which cows must be milked again, each with the cows that are due then. A cow
 * must be milked twelve hours after its last milking.
 */
export const getCowsToMilkByHour = () =>
  database.records<CowsToMilkInHour>(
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
