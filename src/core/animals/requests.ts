import { eq } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { animal } from '@/database/tables/register';
import { api } from '@/services/api';
import type { AnimalBody, AnimalRecord } from '@/services/records';
import { keep } from '../shared/keep';
import { sameNameAgain } from '../shared/sameNameAgain';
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

const intoRegister = (writer: Writer, record: AnimalRecord) =>
  AnimalManager.storePulled(writer, [AnimalMapDTOTOModel(record)]);

export const add = sameNameAgain(async (frontendBatchId, form: AnimalForm) =>
  keep(api.ADD_ANIMAL({ ...(await body(form)), frontendBatchId }), intoRegister),
);

export const change = async (id: number, form: AnimalForm) =>
  keep(api.UPDATE_ANIMAL({ ...(await body(form)), id }), intoRegister);

export const remove = (id: number) =>
  keep(api.DELETE_ANIMAL(id), (writer) =>
    AnimalManager.patch(writer, eq(animal.sv_id, id), { isDeleted: true, updated_at: Date.now() }),
  );
