import { z } from 'zod';
import {
  day,
  frontendBatchId,
  id,
  idOrZero,
  text,
  toNumber,
  typedNumber,
  utc,
} from '../http/forms';
import type { Animal } from '../store/records';
import { animal } from './animal';

const noText = z.literal('');
const date = z.union([utc, noText]);
const dayOrNone = z.union([day, noText]);
const amount = z.union([z.number(), typedNumber]).nullable();
const choice = id.nullable();
/** As the form's field holds it: nothing chosen has several shapes there. */
const asChosen = z.union([idOrZero, noText]).nullish();
const listed = z.array(id);

/** The body of the animal form. The same value travels under several names. */
const formFields = {
  visualId: text.min(1),
  eid: text.nullish(),
  animalGenderId: choice,
  colorId: choice,
  animalStatusId: id,
  pastureId: asChosen,
  breedId: asChosen,
  birthDate: date,
  animalConceptionTypeId: choice,
  sireId: choice,
  damId: choice,
  birthWeight: amount,
  animalTypeId: id,
  weaningDate: date,
  weaningWeight: amount,
  yearlingDate: date,
  castrationDate: date,
  yearlingWeight: amount,
  animalOwnershipTypeId: choice,
  cattleGroupIds: listed,
  cattleGroupId: listed.nullable(),
  deathDate: date,
  DeathCauseId: listed,
  deathCauseId: listed,
  deathCauseIds: listed,
  deathCauseDate: date,
  castrationTypeId: idOrZero,
  purchaseDate: date,
  purchasePrice: amount,
  ownersName: text,
  breedStatusId: idOrZero,
  frontendBatchId,
  color: text.nullable(),
  colorCode: text.nullable(),
  multiGroupIds: text,
  expectedCalvingDate: date,
  name: text,
  notes: text,
  uploadedFileIds: listed,
  purchaseWeight: amount,
  financeAgentId: choice,
};

/** The body by which a phone sends an animal that was recorded on it. */
const pushed = z.strictObject({
  visualId: text,
  eid: text,
  color: text,
  colorCode: text,
  colorId: choice,
  animalGenderId: choice,
  animalStatusId: choice,
  pastureId: choice,
  breedId: choice,
  birthDate: utc.nullable(),
  animalConceptionTypeId: z.union([id, noText]),
  sireId: choice,
  damId: choice,
  birthWeight: amount,
  animalTypeId: choice,
  weaningDate: dayOrNone,
  weaningWeight: amount,
  yearlingDate: dayOrNone,
  castrationDate: dayOrNone,
  weight: amount,
  yearlingWeight: amount,
  animalOwnershipTypeId: choice,
  cattleGroupIds: listed,
  deathDate: dayOrNone,
  DeathCauseId: idOrZero,
  castrationTypeId: idOrZero,
  purchaseDate: dayOrNone,
  purchasePrice: amount,
  ownersName: text,
  breedStatusId: idOrZero,
  frontendBatchId,
  expectedCalvingDate: dayOrNone,
  name: text,
  notes: text,
  media: z.array(z.looseObject({ id })),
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
