import { BREEDING_STATUS_OPEN } from '@/constants/ids';
import { calvingActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { readJson } from '@/utils/readJson';
import { bear, type Newborn } from '../../animals/births';
import { WAITING } from '../../shared/serverIds';
import { forgetEntered } from '../enteredCalves';
import { type Activity, activityKind } from '../mechanism/activityKind';
import { instant, utc } from '../mechanism/dates';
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

const calvesIn = ({ calves }: { calves: string }) => readJson<Calf[]>(calves, []);

const calves: Reference<{ calves: string }> = (row, serverId) => ({
  calves: JSON.stringify(
    calvesIn(row).map((calf) => ({ ...calf, sv_id: serverId(String(calf.id)) ?? calf.sv_id })),
  ),
});

function calfId({ sv_id, visualId }: Calf) {
  if (!sv_id) throw new Error(`The calf ${visualId} is no longer on the phone`);
  return sv_id;
}

export const calving = activityKind<typeof calvingActivity, Calving, PulledCalving>({
  name: 'calving',
  table: calvingActivity,
  endpoint: 'ADD_CALVING_ACTIVITY',
  pulled: 'activityCalving',
  references: [calves],
  row: (activity) => ({
    movementDate: instant(activity.calvingDate),
    calves: JSON.stringify(
      activity.calves.map(({ id, VISUAL_ID }) => ({ id, sv_id: WAITING, visualId: VISUAL_ID })),
    ),
    birthingEaseId: activity.birthingEaseId,
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (own) => ({
    movementDate: instant(own.date),
    calves: own.calves?.length ? JSON.stringify(own.calves) : '',
    birthingEaseId: own.birthingEaseId,
    udderScoreId: own.udderScoreId,
  }),
  // A calving names one cow.
  body: (first) => ({
    calvingDate: utc(first.movementDate),
    animal: first.animalServerId,
    calveIDs: calvesIn(first).map(calfId),
    breedingActivityId: null,
    udderScoreId: first.udderScoreId || null,
    birthingEaseId: first.birthingEaseId || null,
  }),
  told: ({ notes, animals, calvingDate }) => ({
    Notes: notes || '-',
    'Activity Animal': animals.map(({ visualId }) => visualId),
    'Calving Date': calvingDate,
  }),
  async besides(writer, { calves }, [row]) {
    const id = row?.animalLocalId ?? '';
    const dam = { id, sv_id: row?.animalId ?? 0, visualId: row?.animalVisualId ?? '' };
    await bear(writer, calves, dam);
    await forgetEntered(writer, id);
  },
  effect: () => ({
    breedStatusId: BREEDING_STATUS_OPEN.id,
    breedStatusName: BREEDING_STATUS_OPEN.name,
    expectedCalvingDate: null,
  }),
});
