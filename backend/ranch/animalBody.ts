import { z } from 'zod';
import {
  existingId,
  existingIdOrNull,
  existingIdOrZero,
  type ReferenceKind,
} from '../http/existingIds';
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
import { createAnimal } from './animal';

const noText = z.literal('');
const date = z.union([utcTime, noText]);
const dayOrNone = z.union([day, noText]);
const amount = z.union([z.number(), numberWithCommas]).nullable();
/** As the form's field holds it: nothing chosen has several shapes there. */
const asChosen = (kind: ReferenceKind) => z.union([existingIdOrZero(kind), noText]).nullish();
const listed = (kind: ReferenceKind) => z.array(existingId(kind));

/** What both bodies say in the same way. */
const shared = {
  animalGenderId: existingIdOrNull('AnimalGender'),
  colorId: existingIdOrNull('color'),
  sireId: existingIdOrNull('animal'),
  damId: existingIdOrNull('animal'),
  animalOwnershipTypeId: existingIdOrNull('ownership'),
  cattleGroupIds: listed('group'),
  castrationTypeId: existingIdOrZero('ActivityCastrationType'),
  breedStatusId: existingIdOrZero('BreedStatus'),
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
  animalStatusId: existingId('AnimalStatus'),
  pastureId: asChosen('pasture'),
  breedId: asChosen('Breed'),
  birthDate: date,
  animalConceptionTypeId: existingIdOrNull('AnimalConceptionType'),
  animalTypeId: existingId('AnimalType'),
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
  financeAgentId: existingIdOrNull('FinanceVendor'),
};

/** The body by which a phone sends an animal that was recorded on it. */
const pushed = z.strictObject({
  ...shared,
  visualId: text,
  eid: text,
  color: text,
  colorCode: text,
  animalStatusId: existingIdOrNull('AnimalStatus'),
  pastureId: existingIdOrNull('pasture'),
  breedId: existingIdOrNull('Breed'),
  birthDate: utcTime.nullable(),
  animalConceptionTypeId: z.union([existingId('AnimalConceptionType'), noText]),
  animalTypeId: existingIdOrNull('AnimalType'),
  weaningDate: dayOrNone,
  yearlingDate: dayOrNone,
  castrationDate: dayOrNone,
  weight: amount,
  deathDate: dayOrNone,
  DeathCauseId: existingIdOrZero('DeathCause'),
  purchaseDate: dayOrNone,
  expectedCalvingDate: dayOrNone,
  media: z.array(z.looseObject({ id: existingId('media') })),
});

const form = z.strictObject(formFields);
export const animalUpdateBody = z.strictObject({ ...formFields, id });

export const parseNewAnimal = (sent: unknown) =>
  typeof sent === 'object' && sent !== null && 'media' in sent ? pushed : form;

type Body = z.output<typeof form> | z.output<typeof pushed> | z.output<typeof animalUpdateBody>;

/** What either body says about the animal. */
export const toAnimal = (body: Body): Omit<Animal, 'decided'> => {
  const { decided, ...known } = createAnimal({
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
