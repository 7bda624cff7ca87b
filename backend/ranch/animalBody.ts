import { z } from 'zod';
import { idOf, idOrNull, idOrZero, type Named } from '../http/references';
import { day, frontendBatchId, id, text, toNumber, typedNumber, utc } from '../http/values';
import type { Animal } from '../store/records';
import { animal } from './animal';

const noText = z.literal('');
const date = z.union([utc, noText]);
const dayOrNone = z.union([day, noText]);
const amount = z.union([z.number(), typedNumber]).nullable();
/** As the form's field holds it: nothing chosen has several shapes there. */
const asChosen = (kind: Named) => z.union([idOrZero(kind), noText]).nullish();
const listed = (kind: Named) => z.array(idOf(kind));

/** What both bodies say in the same way. */
const shared = {
  animalGenderId: idOrNull('AnimalGender'),
  colorId: idOrNull('color'),
  sireId: idOrNull('animal'),
  damId: idOrNull('animal'),
  animalOwnershipTypeId: idOrNull('ownership'),
  cattleGroupIds: listed('group'),
  castrationTypeId: idOrZero('ActivityCastrationType'),
  breedStatusId: idOrZero('BreedStatus'),
};

/** The body of the animal form. The same value travels under several names. */
const formFields = {
  ...shared,
  visualId: text.min(1),
  eid: text.nullish(),
  animalStatusId: idOf('AnimalStatus'),
  pastureId: asChosen('pasture'),
  breedId: asChosen('Breed'),
  birthDate: date,
  animalConceptionTypeId: idOrNull('AnimalConceptionType'),
  birthWeight: amount,
  animalTypeId: idOf('AnimalType'),
  weaningDate: date,
  weaningWeight: amount,
  yearlingDate: date,
  castrationDate: date,
  yearlingWeight: amount,
  cattleGroupId: listed('group').nullable(),
  deathDate: date,
  DeathCauseId: listed('DeathCause'),
  deathCauseId: listed('DeathCause'),
  deathCauseIds: listed('DeathCause'),
  deathCauseDate: date,
  purchaseDate: date,
  purchasePrice: amount,
  ownersName: text,
  frontendBatchId,
  color: text.nullable(),
  colorCode: text.nullable(),
  multiGroupIds: text,
  expectedCalvingDate: date,
  name: text,
  notes: text,
  uploadedFileIds: listed('media'),
  purchaseWeight: amount,
  financeAgentId: idOrNull('FinanceVendor'),
};

/** The body by which a phone sends an animal that was recorded on it. */
const pushed = z.strictObject({
  ...shared,
  visualId: text,
  eid: text,
  color: text,
  colorCode: text,
  animalStatusId: idOrNull('AnimalStatus'),
  pastureId: idOrNull('pasture'),
  breedId: idOrNull('Breed'),
  birthDate: utc.nullable(),
  animalConceptionTypeId: z.union([idOf('AnimalConceptionType'), noText]),
  birthWeight: amount,
  animalTypeId: idOrNull('AnimalType'),
  weaningDate: dayOrNone,
  weaningWeight: amount,
  yearlingDate: dayOrNone,
  castrationDate: dayOrNone,
  weight: amount,
  yearlingWeight: amount,
  deathDate: dayOrNone,
  DeathCauseId: idOrZero('DeathCause'),
  purchaseDate: dayOrNone,
  purchasePrice: amount,
  ownersName: text,
  frontendBatchId,
  expectedCalvingDate: dayOrNone,
  name: text,
  notes: text,
  media: z.array(z.looseObject({ id: idOf('media') })),
});

const form = z.strictObject(formFields);
export const editedAnimal = z.strictObject({ ...formFields, id });

export const newAnimal = (sent: unknown) =>
  typeof sent === 'object' && sent !== null && 'media' in sent ? pushed : form;

type Body = z.output<typeof form> | z.output<typeof pushed> | z.output<typeof editedAnimal>;

/** What either body says about the animal. */
export const toAnimal = (body: Body): Omit<Animal, 'decided'> => {
  const { decided, ...known } = animal({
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
