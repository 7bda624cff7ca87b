import { sql } from 'drizzle-orm';
import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import type { OutlinePoint } from '@/utils/pastureOutlines';
import { date, flag, json, localId, num, numberList, text, textList, timestamps } from '../columns';
import type { LocalReferences, Picture } from './jsonTypes';

/** Columns that a pull copies from the field of the same name in the back end's record. */
export const animalFields = {
  visualId: text(),
  eid: text(),
  pasture: text(),
  pastureId: num(),
  animalType: text(),
  animalTypeId: num(),
  animalGender: text(),
  animalGenderId: num(),
  animalStatus: text(),
  animalStatusId: num(),
  ranch: text(),
  ranchId: num(),
  breed: text(),
  breedId: num(),
  animalConceptionType: text(),
  animalConceptionTypeId: num(),
  animalOwnershipType: text(),
  animalOwnershipTypeId: num(),
  /** The parents' server ids; 0 for one that is not on record. */
  sireId: num(),
  serialNumber: num(),
  damId: num(),
  /** All weights are in the unit that the ranch prefers. */
  weight: num(),
  birthWeight: num(),
  weaningWeight: num(),
  yearlingWeight: num(),
  breedStatusId: num(),
  breedStatusName: text(),
  castrationTypeId: num(),
  ownersName: text(),
  color: text(),
  colorCode: text(),
  colorId: num(),
  financeVendorId: num.optional(),
};

export const animal = sqliteTable(
  'animal',
  {
    id: localId(),
    ...animalFields,
    birthDate: date.optional(),
    weaningDate: date.optional(),
    yearlingDate: date.optional(),
    castrationDate: date.optional(),
    deathCauseDate: date.optional(),
    /** The local day, as `2024-03-05T00:00:00`. */
    purchaseDate: text(),
    /** JSON text of `{id, name}` records, as `cattleGroups`; empty where there are none. */
    deathCauses: text(),
    deathCauseId: num(),
    deathCauseName: text(),
    deathCauseIds: numberList(),
    purchasePrice: num(),
    cattleGroups: text(),
    cattleGroupId: num(),
    multiGroupIds: numberList(),
    multiGroupNames: textList(),
    sireVisualId: text(),
    damVisualId: text(),
    sv_id: num(),
    isDeleted: flag(),
    /** Nobody fills or reads these four; the pasture is known by `pastureId`. */
    pasture_id: text(),
    sire_sv_id: num(),
    dam_sv_id: num(),
    is_active: num.optional(),
    expectedCalvingDate: date.optional(),
    name: text.optional(),
    notes: text.optional(),
    media: json.optional<Picture[]>(),
    purchaseWeight: num.optional(),
    /** What the back end has no number for yet, by column and local id. Of animals that wait to be sent. */
    namedHere: json.optional<LocalReferences>(),
    ...timestamps,
  },
  (table) => [
    index('animal_pasture_id').on(table.pasture_id),
    // Each pulled activity asks for its animal's local id.
    index('animal_sv_id').on(table.sv_id, table.id),
    // Pages of the herd come in this order, and their total is counted in it.
    index('animal_listed').on(
      sql`updated_at DESC`,
      table.visualId,
      table.isDeleted,
      table.animalStatusId,
      table.animalTypeId,
      table.animalGenderId,
    ),
  ],
);

/** The calves of a calving that nobody has recorded yet, under the local id of their dam. */
export const enteredCalves = sqliteTable('enteredCalves', {
  id: localId(),
  calves: json<object[]>(),
});

export const ranch = sqliteTable('ranch', {
  id: localId(),
  name: text(),
  description: text(),
  sv_id: num(),
  ...timestamps,
});

export const pastures = sqliteTable('pasturess', {
  id: localId(),
  name: text.optional(),
  description: text.optional(),
  /** As the back end once counted; screens count the animals themselves. */
  animal_count: num.optional(),
  acres: text.optional(),
  sv_id: num.optional(),
  ranch_id: text.optional(),
  administratedBy: text.optional(),
  cost: num.optional(),
  pastureFrequencyId: num.optional(),
  pastureOwnershipId: num.optional(),
  paymentDate: text.optional(),
  isDeleted: flag.optional(),
  /** The middle of the outline. */
  centralLat: num.optional(),
  centralLon: num.optional(),
  polygon: json.optional<OutlinePoint[]>(),
  ...timestamps,
});

export const cattleGroups = sqliteTable('cattlegroups', {
  id: localId(),
  name: text(),
  description: text(),
  sv_id: num(),
  isDeleted: flag(),
  ...timestamps,
});

export const workers = sqliteTable('workers', {
  id: localId(),
  sv_id: num(),
  fullName: text(),
  email: text(),
  languageId: num(),
  languageLocale: text(),
  cellNumber: text(),
  phoneNumber: text(),
  animalCount: num(),
  /** False until an invitation is accepted. */
  isActive: flag(),
  roleId: num(),
  roleName: text(),
  isEmailVerified: flag(),
  isDeleted: flag(),
  ...timestamps,
});

export const earTagColor = sqliteTable('earTagColor', {
  id: localId(),
  name: text(),
  /** The colour itself, such as #FFCC00. */
  description: text(),
  specieId: num(),
  sv_id: num(),
  /** The colour of a plain tag, the same in every row. */
  defaultColorId: num(),
  ...timestamps,
});
