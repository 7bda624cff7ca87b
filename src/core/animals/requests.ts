import { eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { animal } from '@/database/tables/register';
import { api } from '@/services/api';
import { accepted, type Envelope } from '@/services/http/envelope';
import type { AnimalBody, AnimalRecord } from '@/services/records';
import { sessionGuard } from '@/services/session/epoch';
import { named, serverIds } from '../shared/serverIds';
import { type AnimalForm, AnimalModel } from './form';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './table';

/** The form may name a value by its local id that the back end knows by now. */
async function body(form: AnimalForm): Promise<AnimalBody> {
  const { BREED, FINANCE_AGENT_ID } = form;
  const known = await serverIds([BREED, FINANCE_AGENT_ID].map(String));
  const serverId = (id: string) => known.get(id);
  return {
    ...AnimalModel(form),
    breedId: named(BREED, serverId),
    financeAgentId: named(FINANCE_AGENT_ID, serverId) || null,
  };
}

/** Takes over what the back end has accepted, so that the herd shows it before the next pull. */
async function keep<Result>(
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<void>,
): Promise<Envelope<Result>> {
  const stillSignedIn = sessionGuard();
  const answer = accepted(await request);
  try {
    await database.write(async (writer) => {
      stillSignedIn();
      await store(writer, answer.result);
    });
  } catch (error) {
    // It is saved where it counts: saying that it failed would have it saved again.
    console.warn('An accepted change could not be stored', error);
  }
  stillSignedIn();
  return answer;
}

const intoRegister = (writer: Writer, record: AnimalRecord) =>
  AnimalManager.storePulled(writer, [AnimalMapDTOTOModel(record)]);

/** The name under which the last animal went out, if nobody has said that it was accepted. */
let unheard: string | undefined;

/**
 * After a lost answer the animal may exist all the same. The next try bears the same name, so that
 * the back end changes what it has instead of adding another.
 */
export async function add(form: AnimalForm): Promise<Envelope<AnimalRecord>> {
  const frontendBatchId = unheard ?? newLocalId();
  unheard = undefined;
  try {
    const request = { ...(await body(form)), frontendBatchId };
    return await keep(api.ADD_ANIMAL(request), intoRegister);
  } catch (error) {
    unheard = frontendBatchId;
    throw error;
  }
}

export const change = async (id: number, form: AnimalForm) =>
  keep(api.UPDATE_ANIMAL({ ...(await body(form)), id }), intoRegister);

export const remove = (id: number) =>
  keep(api.DELETE_ANIMAL(id), (writer) =>
    AnimalManager.patch(writer, eq(animal.sv_id, id), { isDeleted: true, updated_at: Date.now() }),
  );
