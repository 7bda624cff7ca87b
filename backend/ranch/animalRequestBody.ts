import { z } from 'zod';
import {
  existingIdOrNullSchema,
  existingIdOrZeroSchema,
  existingIdSchema,
  type ReferenceKind,
} from '../http/existingIdSchemas';
import {
  day,
  frontendBatchId,
  id,
  numberWithCommasSchema,
  onlyEmptyText,
  text,
  toNumberOrZero,
  utcTime,
} from '../http/valueSchemas';
import type { Animal } from '../store/recordTypes';
import { addAnimalDefaults } from './animalRecords';

const timeOrEmpty = z.union([utcTime, onlyEmptyText]);
const dayOrEmpty = z.union([day, onlyEmptyText]);
const amount = z.union([z.number(), numberWithCommasSchema]).nullable();
/**
 * Schema for the id of an option that the user has chosen in the animal form. If no option is
 * chosen, the app sends 0, "", `null` or nothing.
 */
const formOption = (kind: ReferenceKind) =>
  z.union([existingIdOrZeroSchema(kind), onlyEmptyText]).nullish();
const existingIds = (kind: ReferenceKind) => z.array(existingIdSchema(kind));

/**
 * Request fields that have the same format in two requests: the request of the animal form, and the
 * request that sends an animal which a phone has stored without a connection.
 */
const sharedFields = {
  animalGenderId: existingIdOrNullSchema('AnimalGender'),
  colorId: existingIdOrNullSchema('color'),
  sireId: existingIdOrNullSchema('animal'),
  damId: existingIdOrNullSchema('animal'),
  animalOwnershipTypeId: existingIdOrNullSchema('ownership'),
  cattleGroupIds: existingIds('group'),
  castrationTypeId: existingIdOrZeroSchema('ActivityCastrationType'),
  breedStatusId: existingIdOrZeroSchema('BreedStatus'),
  birthWeight: amount,
  weaningWeight: amount,
  yearlingWeight: amount,
  purchasePrice: amount,
  ownersName: text,
  name: text,
  notes: text,
  frontendBatchId,
};

/** Request fields that the app's animal form sends. The app sends some values in several fields. */
const formFields = {
  ...sharedFields,
  visualId: text.min(1),
  eid: text.nullish(),
  animalStatusId: existingIdSchema('AnimalStatus'),
  pastureId: formOption('pasture'),
  breedId: formOption('Breed'),
  birthDate: timeOrEmpty,
  animalConceptionTypeId: existingIdOrNullSchema('AnimalConceptionType'),
  animalTypeId: existingIdSchema('AnimalType'),
  weaningDate: timeOrEmpty,
  yearlingDate: timeOrEmpty,
  castrationDate: timeOrEmpty,
  cattleGroupId: existingIds('group').nullable(),
  deathDate: timeOrEmpty,
  DeathCauseId: existingIds('DeathCause'),
  deathCauseId: existingIds('DeathCause'),
  deathCauseIds: existingIds('DeathCause'),
  deathCauseDate: timeOrEmpty,
  purchaseDate: timeOrEmpty,
  color: text.nullable(),
  colorCode: text.nullable(),
  multiGroupIds: text,
  expectedCalvingDate: timeOrEmpty,
  uploadedFileIds: existingIds('media'),
  purchaseWeight: amount,
  financeAgentId: existingIdOrNullSchema('FinanceVendor'),
};

/**
 * Schema of the request body by which a phone sends an animal that it has stored without a
 * connection.
 */
const localAnimalSchema = z.strictObject({
  ...sharedFields,
  visualId: text,
  eid: text,
  color: text,
  colorCode: text,
  animalStatusId: existingIdOrNullSchema('AnimalStatus'),
  pastureId: existingIdOrNullSchema('pasture'),
  breedId: existingIdOrNullSchema('Breed'),
  birthDate: utcTime.nullable(),
  animalConceptionTypeId: z.union([existingIdSchema('AnimalConceptionType'), onlyEmptyText]),
  animalTypeId: existingIdOrNullSchema('AnimalType'),
  weaningDate: dayOrEmpty,
  yearlingDate: dayOrEmpty,
  castrationDate: dayOrEmpty,
  weight: amount,
  deathDate: dayOrEmpty,
  DeathCauseId: existingIdOrZeroSchema('DeathCause'),
  purchaseDate: dayOrEmpty,
  expectedCalvingDate: dayOrEmpty,
  media: z.array(z.looseObject({ id: existingIdSchema('media') })),
});

const formSchema = z.strictObject(formFields);
export const animalUpdateSchema = z.strictObject({ ...formFields, id });

export const chooseFormOrOfflineSchema = (body: unknown) =>
  typeof body === 'object' && body !== null && 'media' in body ? localAnimalSchema : formSchema;

type Body =
  | z.output<typeof formSchema>
  | z.output<typeof localAnimalSchema>
  | z.output<typeof animalUpdateSchema>;

/**
 * Converts the request body that adds or changes an animal to the fields of the stored animal
 * record.
 */
export const requestBodyToAnimal = (body: Body): Omit<Animal, 'decided'> => {
  const { decided, ...animal } = addAnimalDefaults({
    visualId: body.visualId,
    eid: body.eid ?? '',
    name: body.name,
    notes: body.notes,
    animalTypeId: body.animalTypeId ?? 0,
    animalGenderId: body.animalGenderId ?? 0,
    animalStatusId: body.animalStatusId ?? 0,
    breedId: body.breedId || 0,
    breedStatusId: body.breedStatusId,
    animalConceptionTypeId: body.animalConceptionTypeId || 0,
    animalOwnershipTypeId: body.animalOwnershipTypeId ?? 0,
    castrationTypeId: body.castrationTypeId,
    pastureId: body.pastureId || 0,
    colorId: body.colorId ?? 0,
    sireId: body.sireId ?? 0,
    damId: body.damId ?? 0,
    birthDate: body.birthDate ?? '',
    weaningDate: body.weaningDate,
    yearlingDate: body.yearlingDate,
    castrationDate: body.castrationDate,
    deathCauseDate: body.deathDate,
    purchaseDate: body.purchaseDate,
    expectedCalvingDate: body.expectedCalvingDate,
    birthWeight: toNumberOrZero(body.birthWeight),
    weaningWeight: toNumberOrZero(body.weaningWeight),
    yearlingWeight: toNumberOrZero(body.yearlingWeight),
    purchasePrice: toNumberOrZero(body.purchasePrice),
    ownersName: body.ownersName,
    cattleGroupIds: body.cattleGroupIds,
    deathCauseIds: [body.DeathCauseId].flat().filter(Boolean),
  });
  return 'media' in body
    ? { ...animal, weight: toNumberOrZero(body.weight), mediaIds: body.media.map(({ id }) => id) }
    : {
        ...animal,
        purchaseWeight: toNumberOrZero(body.purchaseWeight),
        financeVendorId: body.financeAgentId ?? 0,
        mediaIds: body.uploadedFileIds,
      };
};
