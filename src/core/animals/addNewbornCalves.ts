import { inArray } from 'drizzle-orm';
import { ANIMAL_GENDER_STEER, OWNERSHIP_OPTION, statusIds } from '@/constants/animals';
import type { ListKind } from '@/constants/choiceLists';
import type { RowPatch } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import type { animal } from '@/database/tables/animalsAndRanch';
import { enums } from '@/database/tables/listsAndForms';
import { t } from '@/localization/i18n';
import type { AnimalRecord } from '@/services/apiTypes';
import type { Animal } from '@/store/recordTypes';
import { getChangedFields } from '@/utils/mergeConcurrentChanges';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { GroupManager } from '../groups/tableManager';
import { EarTagColorManager, ListValueManager } from '../lists/tableManagers';
import { PastureManager } from '../pastures/tableManager';
import { isLocalId } from '../shared/serverIds';
import type { AnimalFormValues } from './convertAnimalFormToRequest';
import { initialAnimalFormValues } from './initialAnimalFormValues';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './tableManager';

/** The form values of a newborn calf, with the local id that the calf gets. */
export interface NewbornCalf extends AnimalFormValues {
  id: string;
}

export const assignLocalIdToCalf = (calf: AnimalFormValues): NewbornCalf => ({
  ...calf,
  id: newLocalId(),
});

/** Choice lists, such as breeds, from which the names for the database rows of calves are read. */
const CALF_LISTS: ListKind[] = [
  'AnimalType',
  'AnimalGender',
  'AnimalStatus',
  'AnimalConceptionType',
  'Breed',
  'BreedStatus',
  'DeathCause',
];

const serverIdOrZero = (value: unknown) => (isLocalId(value) ? 0 : Number(value) || 0);
const localIdOf = (value: unknown) => (isLocalId(value) ? value : undefined);
const causesOf = ({ STATUS, DEATH_CAUSE }: AnimalFormValues) =>
  (STATUS === statusIds.Dead && DEATH_CAUSE) || [];
const toIsoText = (date: DateValue) => (date ? parseDateValue(date).toISOString() : null);

/**
 * Converts newborn calves to database rows. The rows of animals contain names besides the ids of
 * breeds, pastures and other values, so these names are looked up.
 */
async function createCalfRows(
  writer: Writer,
  calves: NewbornCalf[],
  dam: Pick<Animal, 'id' | 'sv_id' | 'visualId'>,
): Promise<RowPatch<typeof animal>[]> {
  const [values, pastures, groups, colors, sires] = await Promise.all([
    ListValueManager.where(inArray(enums.entityType, CALF_LISTS), writer),
    PastureManager.byServerIds(
      calves.map(({ PASTURE }) => serverIdOrZero(PASTURE)),
      writer,
    ),
    GroupManager.where(undefined, writer),
    EarTagColorManager.where(undefined, writer),
    AnimalManager.byServerIds(
      calves.map(({ SIRE_ID }) => serverIdOrZero(SIRE_ID)),
      writer,
    ),
  ]);
  const findByServerId = <Row extends { sv_id: number | null }>(rows: Row[], id: unknown) =>
    rows.find(({ sv_id }) => sv_id && sv_id === id);
  const nameOf = (list: ListKind, value: unknown) =>
    values.find(({ entityType, id, sv_id }) => entityType === list && (sv_id || id) === value)
      ?.name;
  const idAndName = (column: string, list: ListKind, value: unknown) => ({
    [column]: nameOf(list, value),
    [`${column}Id`]: serverIdOrZero(value),
  });

  const toRecord = (calf: NewbornCalf): Partial<AnimalRecord> => {
    const color = findByServerId(colors, calf.EAR_TAG_COLOR_ID);
    const pasture = calf.STATUS === statusIds.Active && findByServerId(pastures, calf.PASTURE);
    const isDeadOrSold = calf.STATUS === statusIds.Dead || calf.STATUS === statusIds.Sold;
    const isSteer = calf.SEX === ANIMAL_GENDER_STEER.id;
    return {
      visualId: calf.VISUAL_ID,
      eid: calf.EID,
      name: calf.CATTLE_NAME,
      notes: calf.NOTES,
      ...idAndName('animalType', 'AnimalType', calf.TYPE),
      ...idAndName('animalGender', 'AnimalGender', calf.SEX),
      ...idAndName('animalStatus', 'AnimalStatus', calf.STATUS),
      ...idAndName('animalConceptionType', 'AnimalConceptionType', calf.CONCEPTION_TYPE),
      ...idAndName('breed', 'Breed', calf.BREED),
      breedStatusId: serverIdOrZero(calf.BREEDING_STATUS),
      breedStatusName: nameOf('BreedStatus', calf.BREEDING_STATUS),
      animalOwnershipTypeId: serverIdOrZero(calf.OWNERSHIP),
      animalOwnershipType: OWNERSHIP_OPTION(t).find(({ id }) => id === calf.OWNERSHIP)?.name,
      ownersName: calf.OWNERS_NAME,
      colorId: color?.sv_id,
      color: color?.name,
      colorCode: color?.description,
      pastureId: pasture ? pasture.sv_id : 0,
      pasture: pasture ? pasture.name : '',
      cattleGroups: groups
        .filter(({ sv_id }) => !isDeadOrSold && calf.CATTLE_GROUPS?.includes(sv_id))
        .map(({ sv_id, name }) => ({ id: sv_id, name })),
      birthDate: toIsoText(calf.BIRTH_DATE),
      birthWeight: Number(calf.BIRTH_WEIGHT ?? 0),
      castrationDate: isSteer ? toIsoText(calf.CASTRATION_DATE) : null,
      castrationTypeId: isSteer ? serverIdOrZero(calf.CASTRATION_TYPE) : 0,
      deathCauseDate: calf.STATUS === statusIds.Dead ? toIsoText(calf.DEATH_DATE) : null,
      deathCauses: causesOf(calf).map((id) => ({
        id: id as number,
        name: nameOf('DeathCause', id) ?? '',
      })),
      damId: dam.sv_id,
      damName: dam.visualId,
      sireId: serverIdOrZero(calf.SIRE_ID),
      sireName: findByServerId(sires, calf.SIRE_ID)?.visualId,
    };
  };

  return calves.map((calf) => ({
    ...AnimalMapDTOTOModel(toRecord(calf)),
    id: calf.id,
    namedHere: {
      damId: dam.sv_id ? undefined : dam.id,
      breedId: localIdOf(calf.BREED),
      deathCauseId: localIdOf(causesOf(calf)[0]),
    },
  }));
}

/** Adds newborn calves to the local database. The next sync sends them. */
export async function addNewbornCalves(
  writer: Writer,
  calves: NewbornCalf[],
  dam: Pick<Animal, 'id' | 'sv_id' | 'visualId'>,
): Promise<void> {
  await AnimalManager.insert(writer, await createCalfRows(writer, calves, dam));
}

/** Changes a calf that was not sent yet. Changes only the columns of the given form values. */
export async function changeUnsentCalf(
  writer: Writer,
  calf: Animal,
  changes: AnimalFormValues,
): Promise<void> {
  const values = { ...initialAnimalFormValues(calf), id: calf.id };
  const dam = { id: '', sv_id: calf.damId ?? 0, visualId: calf.damVisualId };
  const [before = {}, after = {}] = await createCalfRows(
    writer,
    [values, { ...values, ...changes }],
    dam,
  );
  const changed = getChangedFields(before, after);
  await AnimalManager.updateEach(writer, [{ ...changed, id: calf.id, updated_at: Date.now() }]);
}
