import { sql } from 'drizzle-orm';
import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import type { OutlineCorner } from '@/utils/pastureGeometry';
import {
  date,
  flag,
  json,
  localPrimaryKey,
  num,
  numberList,
  text,
  textList,
  timestamps,
} from '../columnTypes';
import type { LocalIdsByColumn, Picture } from './jsonColumnContents';

/**
 * Columns of animals that a pull copies unchanged from the fields of the same name in the server's
 * record.
 */
export const animalColumnsFromServer = {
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
  /** The server ids of the animal's parents (`sireId`, `damId`); 0 if a parent is unknown. */
  sireId: num(),
  serialNumber: num(),
  damId: num(),
  /** All animal weights are in the unit that the ranch's preferences contain. */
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
    id: localPrimaryKey(),
    ...animalColumnsFromServer,
    birthDate: date.optional(),
    weaningDate: date.optional(),
    yearlingDate: date.optional(),
    castrationDate: date.optional(),
    deathCauseDate: date.optional(),
    /** The day on which the animal was bought, without a time zone: `2024-03-05T00:00:00`. */
    purchaseDate: text(),
    /** `deathCauses` and `cattleGroups` contain JSON arrays of `{id, name}`, or an empty string. */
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
    /**
     * The columns `pasture_id`, `sire_sv_id`, `dam_sv_id` and `is_active` are never set. The
     * animal's pasture is in `pastureId`.
     */
    pasture_id: text(),
    sire_sv_id: num(),
    dam_sv_id: num(),
    is_active: num.optional(),
    expectedCalvingDate: date.optional(),
    name: text.optional(),
    notes: text.optional(),
    media: json.optional<Picture[]>(),
    purchaseWeight: num.optional(),
    /** Local ids of the records to which an unsent animal refers and that have no server id yet. */
    namedHere: json.optional<LocalIdsByColumn>(),
    ...timestamps,
  },
  (table) => [
    index('animal_pasture_id').on(table.pasture_id),
    // With this index, a pull finds the local ids of the animals to which activities refer.
    index('animal_sv_id').on(table.sv_id, table.id),
    // With this index, the animal list is sorted and its animals are counted without reading the
    // whole table.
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

/**
 * Calves that were entered in a calving form which is not saved yet. `id` is the local id of the
 * dam.
 */
export const draftCalves = sqliteTable('enteredCalves', {
  id: localPrimaryKey(),
  calves: json<object[]>(),
  /** The local id of the breeding that the user has chosen; empty if none was chosen. */
  breedingId: text(),
  calvingDate: date(),
});

export const ranch = sqliteTable('ranch', {
  id: localPrimaryKey(),
  name: text(),
  description: text(),
  sv_id: num(),
  ...timestamps,
});

export const pastures = sqliteTable('pasturess', {
  id: localPrimaryKey(),
  name: text.optional(),
  description: text.optional(),
  /**
   * The number of animals that the server has sent, which is outdated. Count the rows of `animal`
   * instead.
   */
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
  /** The coordinates `centralLat` and `centralLon` are the centre of the pasture's `polygon`. */
  centralLat: num.optional(),
  centralLon: num.optional(),
  polygon: json.optional<OutlineCorner[]>(),
  ...timestamps,
});

export const cattleGroups = sqliteTable('cattlegroups', {
  id: localPrimaryKey(),
  name: text(),
  description: text(),
  sv_id: num(),
  isDeleted: flag(),
  ...timestamps,
});

export const workers = sqliteTable('workers', {
  id: localPrimaryKey(),
  sv_id: num(),
  fullName: text(),
  email: text(),
  languageId: num(),
  languageLocale: text(),
  cellNumber: text(),
  phoneNumber: text(),
  animalCount: num(),
  /** False until the worker has accepted the invitation to the ranch. */
  isActive: flag(),
  roleId: num(),
  roleName: text(),
  isEmailVerified: flag(),
  isDeleted: flag(),
  ...timestamps,
});

export const earTagColor = sqliteTable('earTagColor', {
  id: localPrimaryKey(),
  name: text(),
  /** The hex code of the ear tag colour, such as #FFCC00. */
  description: text(),
  specieId: num(),
  sv_id: num(),
  /** The server id of the default ear tag colour. Every row contains the same value. */
  defaultColorId: num(),
  ...timestamps,
});
