import { z } from 'zod';
import { precedence } from '../activities/precedence';
import { Reply, refuse } from '../http/answer';
import { get, pageOf, post } from '../http/endpoint';
import { idOf, idOrZero } from '../http/references';
import { id, paging, sorted, watermark } from '../http/values';
import { keepFile } from '../outside/files';
import { animalRecord, edit, enter, withoutGonePlaces } from '../ranch/animal';
import { editedAnimal, newAnimal, toAnimal } from '../ranch/animalBody';
import { leaveTasks } from '../ranch/tasks';

export const animalEndpoints = [
  get(
    '/animals',
    { query: z.strictObject({ ...sorted('modifiedOn'), ...paging, ModifiedOn: watermark }) },
    (call) => {
      const { ranch, apiUrl } = call;
      const animals = pageOf('animal', call);
      return { animals: animals.map((animal) => animalRecord(ranch, animal, apiUrl)) };
    },
  ),
  get(
    '/animals/view',
    { query: z.strictObject({ id: z.coerce.number() }) },
    ({ ranch, query, apiUrl }) => animalRecord(ranch, ranch.existing('animal', query.id), apiUrl),
  ),
  post('/animals/add', { body: newAnimal }, ({ ranch, body, apiUrl, timeZone }) => {
    const { frontendBatchId, ...sent } = body;
    const says = 'media' in body ? withoutGonePlaces(ranch, toAnimal(body)) : toAnimal(body);
    const animal = ranch.once(
      'animal',
      frontendBatchId,
      sent,
      () => enter(ranch, says),
      ({ id }) => edit(ranch, id, says, precedence(timeZone)),
    );
    const message = ranch.say('Animal $ has been added.', animal.visualId);
    return new Reply(animalRecord(ranch, animal, apiUrl), { frontendBatchId, message });
  }),
  post('/animals/update', { body: editedAnimal }, ({ ranch, body, apiUrl, timeZone }) => {
    // The form does not hold the weight.
    const { weight, ...sent } = toAnimal(body);
    const { id } = ranch.present('animal', body.id);
    const animal = edit(ranch, id, sent, precedence(timeZone));
    const message = ranch.say('Animal $ has been updated.', animal.visualId);
    return new Reply(animalRecord(ranch, animal, apiUrl), { message });
  }),
  post('/animals/remove', { body: id }, ({ ranch, body }) => {
    const { visualId } = ranch.existing('animal', body);
    ranch.remove('animal', body);
    leaveTasks(ranch, [body]);
    return new Reply(null, { message: ranch.say('Animal $ has been deleted.', visualId) });
  }),
  post(
    '/animals/bulkUpdate',
    { body: z.array(z.strictObject({ id: idOf('animal'), pastureId: idOrZero('pasture') })) },
    ({ ranch, body, timeZone }) => {
      const now = precedence(timeZone);
      // The movement that follows knows its date, and so decides.
      for (const { id, pastureId } of body) edit(ranch, id, { pastureId }, now);
      return null;
    },
  ),
  post(
    '/common/upload-media',
    { files: true, body: z.strictObject({ type: z.literal('2'), isPublic: z.literal('false') }) },
    ({ ranch, store, files, apiUrl }) => {
      const [file] = files;
      if (file?.field !== 'file') throw refuse('file: missing');
      const key = keepFile(store, file);
      const { id, fileName } = ranch.add('media', { fileName: file.name, key });
      return [{ id, fileName, url: `${apiUrl}/media/${key}` }];
    },
  ),
];
