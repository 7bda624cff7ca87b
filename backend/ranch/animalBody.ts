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
  numberWithCommas,
  text,
  toNumber,
  utcTime,
} from '../http/valueSchemas';
import type { Animal } from '../store/records';
import { withAnimalDefaults } from './animal';

const noText = z.literal('');
const date = z.union([utcTime, noText]);
const dayOrNone = z.union([day, noText]);
const amount = z.union([z.number(), numberWithCommas]).nullable();
/** As the form's field holds it: nothing chosen has several shapes there. */
const asChosen = (kind: ReferenceKind) => z.union([existingIdOrZeroSchema(kind), noText]).nullish();
const listed = (kind: ReferenceKind) => z.array(existingIdSchema(kind));

/** What both bodies say in the same way. */
const shared = {
  animalGenderId: existingIdOrNullSchema('AnimalGender'),
  colorId: existingIdOrNullSchema('color'),
  sireId: existingIdOrNullSchema('animal'),
  damId: existingIdOrNullSchema('animal'),
  animalOwnershipTypeId: existingIdOrNullSchema('ownership'),
  cattleGroupIds: listed('group'),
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

/** The body of the animal form. The same value travels under several names. */
const formFields = {
  ...shared,
  visualId: text.min(1),
  eid: text.nullish(),
  animalStatusId: existingIdSchema('AnimalStatus'),
  pastureId: asChosen('pasture'),
  breedId: asChosen('Breed'),
  birthDate: date,
  animalConceptionTypeId: existingIdOrNullSchema('AnimalConceptionType'),
  animalTypeId: existingIdSchema('AnimalType'),
  weaningDate: date,
  yearlingDate: date,
  castrationDate: date,
  cattleGroupId: listed('group').nullable(),
  deathDate: date,
  DeathCauseId: listed('DeathCause'),
  deathCauseId: listed('DeathCause'),
  deathCauseIds: listed('DeathCause'),
  deathCauseDate: date,
  purchaseDate: date,
  color: text.nullable(),
  colorCode: text.nullable(),
  multiGroupIds: text,
  expectedCalvingDate: date,
  uploadedFileIds: listed('media'),
  purchaseWeight: amount,
  financeAgentId: existingIdOrNullSchema('FinanceVendor'),
};

/** The body by which a phone sends an animal that was recorded on it. */
const pushed = z.strictObject({
  ...shared,
  visualId: text,
  eid: text,
  color: text,
  colorCode: text,
  animalStatusId: existingIdOrNullSchema('AnimalStatus'),
  pastureId: existingIdOrNullSchema('pasture'),
  breedId: existingIdOrNullSchema('Breed'),
  birthDate: utcTime.nullable(),
  animalConceptionTypeId: z.union([existingIdSchema('AnimalConceptionType'), noText]),
  animalTypeId: existingIdOrNullSchema('AnimalType'),
  weaningDate: dayOrNone,
  yearlingDate: dayOrNone,
  castrationDate: dayOrNone,
  weight: amount,
  deathDate: dayOrNone,
  DeathCauseId: existingIdOrZeroSchema('DeathCause'),
  purchaseDate: dayOrNone,
  expectedCalvingDate: dayOrNone,
  media: z.array(z.looseObject({ id: existingIdSchema('media') })),
});

const form = z.strictObject(formFields);
export const animalUpdateSchema = z.strictObject({ ...formFields, id });

export const chooseNewAnimalSchema = (sent: unknown) =>
  typeof sent === 'object' && sent !== null && 'media' in sent ? pushed : form;

type Body = z.output<typeof form> | z.output<typeof pushed> | z.output<typeof animalUpdateSchema>;

/** What either body says about the animal. */
export const toAnimal = (body: Body): Omit<Animal, 'decided'> => {
  const { decided, ...known } = withAnimalDefaults({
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
    birthWeight: toNumber(body.birthWeight),
    weaningWeight: toNumber(body.weaningWeight),
    yearlingWeight: toNumber(body.yearlingWeight),
    purchasePrice: toNumber(body.purchasePrice),
    ownersName: body.ownersName,
    cattleGroupIds: body.cattleGroupIds,
    deathCauseIds: [body.DeathCauseId].flat().filter(Boolean),
  });
  return 'media' in body
    ? { ...known, weight: toNumber(body.weight), mediaIds: body.media.map(({ id }) => id) }
    : {
        ...known,
        purchaseWeight: toNumber(body.purchaseWeight),
        financeVendorId: body.financeAgentId ?? 0,
        mediaIds: body.uploadedFileIds,
      };
};
