import { z } from 'zod';
import { getPrecedenceOfAnimalForm } from '../activities/animalFieldPrecedence';
import { createBadRequestError, ResultWithMessage } from '../http/apiResponsesAndErrors';
import {
  defineGetEndpoint,
  definePostEndpoint,
  findChangedRecordsPage,
} from '../http/defineEndpoint';
import { existingIdOrZeroSchema, existingIdSchema } from '../http/existingIdSchemas';
import { createSortFieldSchemas, id, pagingFields, watermark } from '../http/valueSchemas';
import {
  addAnimal,
  applyAnimalForm,
  copyWithoutDeletedPastureOrGroup,
  toAnimalResponse,
} from '../ranch/animalRecords';
import {
  animalUpdateSchema,
  chooseFormOrOfflineSchema,
  requestBodyToAnimal,
} from '../ranch/animalRequestBody';
import { removeAnimalsFromTasks } from '../ranch/tasksAndReminders';
import { storeFile } from '../store/storedFiles';

export const animalEndpoints = [
  defineGetEndpoint(
    '/animals',
    {
      query: z.strictObject({
        ...createSortFieldSchemas('modifiedOn'),
        ...pagingFields,
        ModifiedOn: watermark,
      }),
    },
    (request) => {
      const { ranch, apiUrl } = request;
      const animals = findChangedRecordsPage('animal', request);
      return { animals: animals.map((animal) => toAnimalResponse(ranch, animal, apiUrl)) };
    },
  ),
  defineGetEndpoint(
    '/animals/view',
    { query: z.strictObject({ id: z.coerce.number() }) },
    ({ ranch, query, apiUrl }) =>
      toAnimalResponse(ranch, ranch.getOrThrow('animal', query.id), apiUrl),
  ),
  definePostEndpoint(
    '/animals/add',
    { body: chooseFormOrOfflineSchema },
    ({ ranch, body, apiUrl, timeZone }) => {
      const { frontendBatchId, ...data } = body;
      const fields =
        'media' in body
          ? copyWithoutDeletedPastureOrGroup(ranch, requestBodyToAnimal(body))
          : requestBodyToAnimal(body);
      const animal = ranch.addOnce(
        'animal',
        frontendBatchId,
        { name: data.visualId, data },
        () => addAnimal(ranch, fields),
        ({ id }) => applyAnimalForm(ranch, id, fields, getPrecedenceOfAnimalForm(timeZone)),
      );
      const message = ranch.translate('Animal $ has been added.', animal.visualId);
      return new ResultWithMessage(toAnimalResponse(ranch, animal, apiUrl), {
        frontendBatchId,
        message,
      });
    },
  ),
  definePostEndpoint(
    '/animals/update',
    { body: animalUpdateSchema },
    ({ ranch, body, apiUrl, timeZone }) => {
      // The server keeps the animal's weight when a user saves the animal form, because the form
      // has no field for the weight.
      const { weight, ...fields } = requestBodyToAnimal(body);
      const { id } = ranch.getUndeleted('animal', body.id);
      const animal = applyAnimalForm(ranch, id, fields, getPrecedenceOfAnimalForm(timeZone));
      const message = ranch.translate('Animal $ has been updated.', animal.visualId);
      return new ResultWithMessage(toAnimalResponse(ranch, animal, apiUrl), { message });
    },
  ),
  definePostEndpoint('/animals/remove', { body: id }, ({ ranch, body }) => {
    const { visualId } = ranch.getOrThrow('animal', body);
    ranch.remove('animal', body);
    removeAnimalsFromTasks(ranch, [body]);
    return new ResultWithMessage(null, {
      message: ranch.translate('Animal $ has been deleted.', visualId),
    });
  }),
  definePostEndpoint(
    '/animals/bulkUpdate',
    {
      body: z.array(
        z.strictObject({
          id: existingIdSchema('animal'),
          pastureId: existingIdOrZeroSchema('pasture'),
        }),
      ),
    },
    ({ ranch, body, timeZone }) => {
      const precedence = getPrecedenceOfAnimalForm(timeZone);
      // This request moves the animals at once. The app also sends an activity for the movement
      // afterwards. If that activity has an earlier date than another movement, the other one
      // counts.
      for (const { id, pastureId } of body) applyAnimalForm(ranch, id, { pastureId }, precedence);
      return null;
    },
  ),
  definePostEndpoint(
    '/common/upload-media',
    {
      acceptsFiles: true,
      body: z.strictObject({ type: z.literal('2'), isPublic: z.literal('false') }),
    },
    ({ ranch, store, files, apiUrl }) => {
      const [file] = files;
      if (file?.field !== 'file') throw createBadRequestError('file: missing');
      const key = storeFile(store, file);
      const { id, fileName } = ranch.add('media', { fileName: file.name, key });
      return [{ id, fileName, url: `${apiUrl}/media/${key}` }];
    },
  ),
];
