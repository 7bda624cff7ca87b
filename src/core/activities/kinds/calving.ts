import { BREEDING_STATUS_OPEN } from '@/constants/animals';
import type { Writer } from '@/database/database';
import { calvingActivity } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/texts';
import { addNewbornCalves, type NewbornCalf } from '../../animals/addNewbornCalves';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { deleteCalfDrafts } from '../calfDrafts';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';
import type { Reference } from '../mechanism/recordReferences';

interface Calf {
  /**
   * The local id of the calf on the device that has recorded the calving. In pulled calvings, this
   * is the calf's server id.
   */
  id: string | number;
  /** The server id of the calf; 0 if the calf was not sent to the server yet. */
  sv_id?: number;
  visualId: string;
}

interface Calving extends Activity {
  calvingDate: DateValue;
  /** The newborn calves, which are stored in the same transaction as the calving. */
  calves: NewbornCalf[];
  birthingEaseId?: number;
  udderScoreId?: number;
}

interface PulledCalving {
  date: string;
  calves: Calf[] | null;
  birthingEaseId: number | null;
  udderScoreId: number | null;
}

const parseCalves = ({ calves }: { calves: string }) => parseJsonOr<Calf[]>(calves, []);

const calvesReference: Reference<{ calves: string }> = (row, serverId) => ({
  calves: JSON.stringify(
    parseCalves(row).map((calf) => ({ ...calf, sv_id: serverId(String(calf.id)) ?? calf.sv_id })),
  ),
});

function requireCalfServerId({ sv_id, visualId }: Calf) {
  if (!sv_id) throw new Error(`The calf ${visualId} is no longer on the phone`);
  return sv_id;
}

export const calving = createActivityKind<typeof calvingActivity, Calving, PulledCalving>({
  name: 'calving',
  table: calvingActivity,
  endpoint: 'ADD_CALVING_ACTIVITY',
  responseKey: 'activityCalving',
  references: [calvesReference],
  row: (activity) => ({
    movementDate: toMillisecondsOrZero(activity.calvingDate),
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
  fromPulled: (pulled) => ({
    movementDate: toMillisecondsOrZero(pulled.date),
    calves: pulled.calves?.length ? JSON.stringify(pulled.calves) : '',
    birthingEaseId: pulled.birthingEaseId,
    udderScoreId: pulled.udderScoreId,
  }),
  // A calving has only one cow, so a saved calving has only one database row.
  body: (first) => ({
    calvingDate: timestampToUtcText(first.movementDate),
    animal: first.animalServerId,
    calveIDs: parseCalves(first).map(requireCalfServerId),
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
    await addNewbornCalves(writer, calves, dam);
    await deleteCalfDrafts(writer, [id]);
  },
  changesOnAnimal: () => ({
    breedStatusId: BREEDING_STATUS_OPEN.id,
    breedStatusName: BREEDING_STATUS_OPEN.name,
    expectedCalvingDate: null,
  }),
});

/** Changes the ear tag of a calf in its unsent calving, which contains a copy of it. */
export async function changeEarTagInCalving(
  writer: Writer,
  calfId: string,
  visualId: string,
): Promise<void> {
  const rename = (calf: Calf) => (calf.id === calfId ? { ...calf, visualId } : calf);
  const unsent = await calving.manager.pending(writer);
  await calving.manager.updateEach(
    writer,
    unsent.map((row) => ({ id: row.id, calves: JSON.stringify(parseCalves(row).map(rename)) })),
  );
}
