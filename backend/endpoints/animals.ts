import { z } from 'zod';
import { precedence } from '../activities/precedence';
import { changedRecordsPage, getEndpoint, postEndpoint } from '../http/endpoint';
import { existingId, existingIdOrZero } from '../http/existingIds';
import { apiError, ResultWithMessage } from '../http/response';
import { id, paging, sortFields, watermark } from '../http/valueSchemas';
import { storeFile } from '../outside/storedFiles';
import { addAnimal, applyForm, removeDeletedPlaces, toAnimalRecord } from '../ranch/animal';
import { animalUpdateBody, parseNewAnimal, toAnimal } from '../ranch/animalBody';
import { removeAnimalsFromTasks } from '../ranch/tasks';

export const animalEndpoints = [
  getEndpoint(
    '/animals',
    { query: z.strictObject({ ...sortFields('modifiedOn'), ...paging, ModifiedOn: watermark }) },
    (call) => {
      const { ranch, apiUrl } = call;
      const animals = changedRecordsPage('animal', call);
      return { animals: animals.map((animal) => toAnimalRecord(ranch, animal, apiUrl)) };
    },
  ),
  getEndpoint(
    '/animals/view',
    { query: z.strictObject({ id: z.coerce.number() }) },
    ({ ranch, query, apiUrl }) => toAnimalRecord(ranch, ranch.existing('animal', query.id), apiUrl),
  ),
  postEndpoint('/animals/add', { body: parseNewAnimal }, ({ ranch, body, apiUrl, timeZone }) => {
    const { frontendBatchId, ...sent } = body;
    const says = 'media' in body ? removeDeletedPlaces(ranch, toAnimal(body)) : toAnimal(body);
    const animal = ranch.once(
      'animal',
      frontendBatchId,
      sent,
      () => addAnimal(ranch, says),
      ({ id }) => applyForm(ranch, id, says, precedence(timeZone)),
    );
    const message = ranch.say('Animal $ has been added.', animal.visualId);
    return new ResultWithMessage(toAnimalRecord(ranch, animal, apiUrl), {
      frontendBatchId,
      message,
    });
  }),
  postEndpoint(
    '/animals/update',
    { body: animalUpdateBody },
    ({ ranch, body, apiUrl, timeZone }) => {
      // The form does not hold the weight.
      const { weight, ...sent } = toAnimal(body);
      const { id } = ranch.present('animal', body.id);
      const animal = applyForm(ranch, id, sent, precedence(timeZone));
      const message = ranch.say('Animal $ has been updated.', animal.visualId);
      return new ResultWithMessage(toAnimalRecord(ranch, animal, apiUrl), { message });
    },
  ),
  postEndpoint('/animals/remove', { body: id }, ({ ranch, body }) => {
    const { visualId } = ranch.existing('animal', body);
    ranch.remove('animal', body);
    removeAnimalsFromTasks(ranch, [body]);
    return new ResultWithMessage(null, {
      message: ranch.say('Animal $ has been deleted.', visualId),
    });
  }),
  postEndpoint(
    '/animals/bulkUpdate',
    {
      body: z.array(
        z.strictObject({ id: existingId('animal'), pastureId: existingIdOrZero('pasture') }),
      ),
    },
    ({ ranch, body, timeZone }) => {
      const now = precedence(timeZone);
      // The movement that follows knows its date, and so decides.
      for (const { id, pastureId } of body) applyForm(ranch, id, { pastureId }, now);
      return null;
    },
  ),
  postEndpoint(
    '/common/upload-media',
    { files: true, body: z.strictObject({ type: z.literal('2'), isPublic: z.literal('false') }) },
    ({ ranch, store, files, apiUrl }) => {
      const [file] = files;
      if (file?.field !== 'file') throw apiError('file: missing');
      const key = storeFile(store, file);
      const { id, fileName } = ranch.add('media', { fileName: file.name, key });
      return [{ id, fileName, url: `${apiUrl}/media/${key}` }];
    },
  ),
];
