import type { Writer } from '@/database/database';
import { api } from '@/services/api';
import type { FormRecord } from '@/services/ranchApiTypes';
import { parseDateValue } from '@/utils/parseDates';
import { pullUnpaged } from '../shared/pullUnpaged';
import { mapSkippingErrors } from '../shared/serverRecordsToRows';
import { mergeAddedFormOptions, refreshAddedFormOptions } from './locallyAddedOptions';
import { FormManager } from './tableManager';

/**
 * Stores pulled activity forms. Existing forms keep their name, because activities refer to it;
 * only their fields are updated.
 */
async function store(writer: Writer, records: FormRecord[]): Promise<void> {
  const rows = await Promise.all(
    (await FormManager.where(undefined, writer)).map(async (row) => ({
      ...row,
      forms: await refreshAddedFormOptions(row.forms ?? [], writer),
    })),
  );
  const rowOf = ({ id }: FormRecord) => rows.find(({ sv_id }) => sv_id === id);
  await FormManager.updateEach(
    writer,
    mapSkippingErrors(records, (record) => {
      const row = rowOf(record);
      return row ? [{ id: row.id, forms: mergeAddedFormOptions(record.fields, row.forms) }] : [];
    }).flat(),
  );
  await FormManager.storePulled(
    writer,
    records
      .filter((record) => !rowOf(record))
      .map(({ id, name, description, dataKey, fields, created_at, updated_at }) => ({
        sv_id: id,
        name,
        description,
        dataKey,
        forms: fields,
        created_at: parseDateValue(created_at).getTime(),
        updated_at: parseDateValue(updated_at).getTime(),
      })),
  );
}

/** Pulls all activity forms each time, not only changed ones. */
export const pullForms = () =>
  pullUnpaged(['forms'], api.GET_FORM(), (writer, records) => store(writer, records ?? []));
