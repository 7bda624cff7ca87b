import type { ActivityKind } from '@/constants/activityKinds';
import type { Writer } from '@/database/database';
import { breeding } from './kinds/breeding';
import { calving } from './kinds/calving';
import { castration } from './kinds/castration';
import { deadAnimal } from './kinds/deadAnimal';
import * as forms from './kinds/formActivityKinds';
import { groupMovement } from './kinds/groupMovement';
import { pastureMaintenance } from './kinds/pastureMaintenance';
import { pastureMovement } from './kinds/pastureMovement';
import { pregnancyCheck } from './kinds/pregnancyCheck';
import { promoteToBull, promoteToCow } from './kinds/promotionToBullOrCow';
import { sale } from './kinds/sale';
import { semenCollection } from './kinds/semenCollection';
import { weaning, weightMeasurement, yearling } from './kinds/weighings';

/** All kinds of activities that can be recorded, in the order in which lists show them. */
export const syncedActivityKindsByName = {
  pastureMovement,
  groupMovement,
  treatment: forms.treatment,
  breeding,
  pregnancyCheck,
  weaning,
  yearling,
  weightMeasurement,
  sale,
  pastureMaintenance,
  calving,
  deadAnimal,
  castration,
  promoteToBull,
  promoteToCow,
  breedingSoundnessExam: forms.breedingSoundnessExam,
  recordHeat: forms.recordHeat,
  milkingSession: forms.milkingSession,
  withdrawal: forms.withdrawal,
  vaccination: forms.vaccination,
  bodyConditionScore: forms.bodyConditionScore,
  milkEvaluation: forms.milkEvaluation,
  semenCollection,
  observation: forms.observation,
  feeding: forms.feeding,
  replacementHeifer: forms.replacementHeifer,
} satisfies Record<ActivityKind, unknown>;

export const syncedActivityKinds = Object.values(syncedActivityKindsByName);

/**
 * Replaces the local id of a list value, such as a vendor, by a server id in all unsent activities,
 * for example before the list value is deleted.
 */
export async function replaceListValueId(
  writer: Writer,
  localId: string,
  id: number,
): Promise<void> {
  for (const kind of syncedActivityKinds) await kind.replaceListValueId(writer, localId, id);
}
