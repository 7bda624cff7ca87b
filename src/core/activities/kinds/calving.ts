import { BREEDING_STATUS_OPEN } from '@/constants/serverIds';
import { calvingActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { addNewborns, type Newborn } from '../../animals/newborns';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { deleteCalfDrafts } from '../calfDrafts';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { toTimestamp, toUtcText } from '../mechanism/dateConversion';
import type { Reference } from '../mechanism/references';

interface Calf {
  /** The calf's local id on the phone where it was born, the back end's number elsewhere. */
  id: string | number;
  /** 0 until the back end has accepted the calf. */
  sv_id?: number;
  visualId: string;
}

interface Calving extends Activity {
  calvingDate: DateValue;
  /** Come into the register with it, so that none is there twice or missing. */
  calves: Newborn[];
  birthingEaseId?: number;
  udderScoreId?: number;
}

interface PulledCalving {
  date: string;
  calves: Calf[] | null;
  birthingEaseId: number | null;
  udderScoreId: number | null;
}

const calvesIn = ({ calves }: { calves: string }) => parseJsonOr<Calf[]>(calves, []);

const calves: Reference<{ calves: string }> = (row, serverId) => ({
  calves: JSON.stringify(
    calvesIn(row).map((calf) => ({ ...calf, sv_id: serverId(String(calf.id)) ?? calf.sv_id })),
  ),
});

function calfId({ sv_id, visualId }: Calf) {
  if (!sv_id) throw new Error(`The calf ${visualId} is no longer on the phone`);
  return sv_id;
}

export const calving = createActivityKind<typeof calvingActivity, Calving, PulledCalving>({
  name: 'calving',
  table: calvingActivity,
  endpoint: 'ADD_CALVING_ACTIVITY',
  responseKey: 'activityCalving',
  references: [calves],
  row: (activity) => ({
    movementDate: toTimestamp(activity.calvingDate),
    calves: JSON.stringify(
      activity.calves.map(({ id, VISUAL_ID }) => ({
        id,
        sv_id: NO_SERVER_ID,
        visualId: VISUAL_ID,
      })),
    ),
    birthingEaseId: activity.birthingEaseId,
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (own) => ({
    movementDate: toTimestamp(own.date),
    calves: own.calves?.length ? JSON.stringify(own.calves) : '',
    birthingEaseId: own.birthingEaseId,
    udderScoreId: own.udderScoreId,
  }),
  // A calving names one cow.
  body: (first) => ({
    calvingDate: toUtcText(first.movementDate),
    animal: first.animalServerId,
    calveIDs: calvesIn(first).map(calfId),
    breedingActivityId: null,
    udderScoreId: first.udderScoreId || null,
    birthingEaseId: first.birthingEaseId || null,
  }),
  analyticsProperties: ({ notes, animals, calvingDate }) => ({
    Notes: notes || '-',
    'Activity Animal': animals.map(({ visualId }) => visualId),
    'Calving Date': calvingDate,
  }),
  async alsoStore(writer, { calves }, [row]) {
    const id = row?.animalLocalId ?? '';
    const dam = { id, sv_id: row?.animalId ?? 0, visualId: row?.animalVisualId ?? '' };
    await addNewborns(writer, calves, dam);
    await deleteCalfDrafts(writer, id);
  },
  changesOnAnimal: () => ({
    breedStatusId: BREEDING_STATUS_OPEN.id,
    breedStatusName: BREEDING_STATUS_OPEN.name,
    expectedCalvingDate: null,
  }),
});
