import { inArray } from 'drizzle-orm';
import type { ListKind } from '@/constants/listKinds';
import { OWNERSHIP_OPTION } from '@/constants/selectOptions';
import { ANIMAL_GENDER_STEER, statusIds } from '@/constants/serverIds';
import type { Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { enums } from '@/database/tables/lists';
import { t } from '@/localization/i18n';
import type { AnimalRecord } from '@/services/apiTypes';
import type { Animal } from '@/store/rows';
import { type DateValue, parseDateValue } from '@/utils/dates';
import { GroupManager } from '../groups/tableManager';
import { EarTagColorManager } from '../lists/pull';
import { ListValueManager } from '../lists/tableManager';
import { PastureManager } from '../pastures/tableManager';
import { isLocalId } from '../shared/serverIds';
import type { AnimalForm } from './animalForm';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './tableManager';

/** A calf as somebody has entered it, under the id that it has on this phone from now on. */
export interface Newborn extends AnimalForm {
  id: string;
}

export const createNewborn = (calf: AnimalForm): Newborn => ({ ...calf, id: newLocalId() });

/** The lists from which a calf has something. */
const LISTS: ListKind[] = [
  'AnimalType',
  'AnimalGender',
  'AnimalStatus',
  'AnimalConceptionType',
  'Breed',
  'BreedStatus',
  'DeathCause',
];

const number = (value: unknown) => (isLocalId(value) ? 0 : Number(value) || 0);
const local = (value: unknown) => (isLocalId(value) ? value : undefined);
const causesOf = ({ STATUS, DEATH_CAUSE }: AnimalForm) =>
  (STATUS === statusIds.Dead && DEATH_CAUSE) || [];
const day = (date: DateValue) => (date ? parseDateValue(date).toISOString() : null);

/** Brings calves into the register, with the names that it keeps beside numbers. The next sync sends them. */
export async function addNewborns(
  writer: Writer,
  calves: Newborn[],
  dam: Pick<Animal, 'id' | 'sv_id' | 'visualId'>,
): Promise<void> {
  const [values, pastures, groups, colors, sires] = await Promise.all([
    ListValueManager.where(inArray(enums.entityType, LISTS), writer),
    PastureManager.byServerIds(
      calves.map(({ PASTURE }) => number(PASTURE)),
      writer,
    ),
    GroupManager.where(undefined, writer),
    EarTagColorManager.where(undefined, writer),
    AnimalManager.byServerIds(
      calves.map(({ SIRE_ID }) => number(SIRE_ID)),
      writer,
    ),
  ]);
  const numbered = <Row extends { sv_id: number | null }>(rows: Row[], id: unknown) =>
    rows.find(({ sv_id }) => sv_id && sv_id === id);
  const nameOf = (list: ListKind, value: unknown) =>
    values.find(({ entityType, id, sv_id }) => entityType === list && (sv_id || id) === value)
      ?.name;
  const listed = (column: string, list: ListKind, value: unknown) => ({
    [column]: nameOf(list, value),
    [`${column}Id`]: number(value),
  });

  const record = (calf: Newborn): Partial<AnimalRecord> => {
    const color = numbered(colors, calf.EAR_TAG_COLOR_ID);
    const place = calf.STATUS === statusIds.Active && numbered(pastures, calf.PASTURE);
    const hasLeft = calf.STATUS === statusIds.Dead || calf.STATUS === statusIds.Sold;
    const isSteer = calf.SEX === ANIMAL_GENDER_STEER.id;
    return {
      visualId: calf.VISUAL_ID,
      eid: calf.EID,
      name: calf.CATTLE_NAME,
      notes: calf.NOTES,
      ...listed('animalType', 'AnimalType', calf.TYPE),
      ...listed('animalGender', 'AnimalGender', calf.SEX),
      ...listed('animalStatus', 'AnimalStatus', calf.STATUS),
      ...listed('animalConceptionType', 'AnimalConceptionType', calf.CONCEPTION_TYPE),
      ...listed('breed', 'Breed', calf.BREED),
      breedStatusId: number(calf.BREEDING_STATUS),
      breedStatusName: nameOf('BreedStatus', calf.BREEDING_STATUS),
      animalOwnershipTypeId: number(calf.OWNERSHIP),
      animalOwnershipType: OWNERSHIP_OPTION(t).find(({ id }) => id === calf.OWNERSHIP)?.name,
      ownersName: calf.OWNERS_NAME,
      colorId: color?.sv_id,
      color: color?.name,
      colorCode: color?.description,
      pastureId: place ? place.sv_id : 0,
      pasture: place ? place.name : '',
      cattleGroups: groups
        .filter(({ sv_id }) => !hasLeft && calf.CATTLE_GROUPS?.includes(sv_id))
        .map(({ sv_id, name }) => ({ id: sv_id, name })),
      birthDate: day(calf.BIRTH_DATE),
      birthWeight: Number(calf.BIRTH_WEIGHT ?? 0),
      castrationDate: isSteer ? day(calf.CASTRATION_DATE) : null,
      castrationTypeId: isSteer ? number(calf.CASTRATION_TYPE) : 0,
      deathCauseDate: calf.STATUS === statusIds.Dead ? day(calf.DEATH_DATE) : null,
      deathCauses: causesOf(calf).map((id) => ({
        id: id as number,
        name: nameOf('DeathCause', id) ?? '',
      })),
      damId: dam.sv_id,
      damName: dam.visualId,
      sireId: number(calf.SIRE_ID),
      sireName: numbered(sires, calf.SIRE_ID)?.visualId,
    };
  };

  await AnimalManager.insert(
    writer,
    calves.map((calf) => ({
      ...AnimalMapDTOTOModel(record(calf)),
      id: calf.id,
      namedHere: {
        damId: dam.sv_id ? undefined : dam.id,
        breedId: local(calf.BREED),
        deathCauseId: local(causesOf(calf)[0]),
      },
    })),
  );
}
