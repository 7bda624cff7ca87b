import { and, eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { tableManager } from '@/database/tableManager';
import { savedChanges } from '@/database/tables/session';
import { PATIENCE } from '@/services/http/client';
import { SessionEnded } from '@/services/session/epoch';
import { changesOf, isChoice, withChanges } from '@/utils/changes';
import { deepEqualObjects } from '@/utils/deepEqualObjects';

const SavedChangeManager = tableManager(savedChanges);

/** A record as the back end has it, and since when; 0 where it doesn't say. */
export interface Known<Form> {
  form: Form;
  changedAt: number;
}

interface Records<Form> {
  /** Tells these records from others. */
  kind: string;
  /** Nothing for one that is gone. */
  ask(record: number): Promise<Known<Form> | undefined>;
  /** Has the back end take these changes once more. */
  again(record: number, changes: Partial<Form>): Promise<unknown>;
  /** Keeps our own next change of a record waiting meanwhile, where it could be taken for somebody's accident. */
  inTurn?(record: number, work: () => Promise<void>): Promise<void>;
}

interface Change<Form> {
  before: Form;
  after: Form;
}

type Names<Form> = (keyof Form)[];

const namesIn = <Form>(form: Partial<Form>) => Object.keys(form) as Names<Form>;

const only = <Form>(form: Form, names: Names<Form>) =>
  Object.fromEntries(names.map((name) => [name, form[name]])) as Partial<Form>;

/** What our change has changed and somebody has put back by accident. */
function undone<Form extends object>({ before, after }: Change<Form>, now: Form): Partial<Form> {
  const isAsBefore = (name: keyof Form) => deepEqualObjects(now[name], before[name]);
  // An older copy brings something new of its own; who takes our change back on purpose does only that.
  const isAccident = !namesIn(changesOf(after, now)).every(isAsBefore);
  if (!isAccident) return {};
  const meant = withChanges(now, changesOf(before, after), before);
  const lost = namesIn(changesOf(now, meant));
  return only(
    meant,
    lost.filter((name) => isAsBefore(name) || [now[name], meant[name]].every(isChoice)),
  );
}

/** Two changes of one record as one: what the later one says counts. */
function joined<Form extends object>(first: Change<Form>, { before, after }: Change<Form>) {
  const later = changesOf(before, after);
  const standing = namesIn(changesOf(first.before, first.after)).filter(
    (name) => !(name in later) && deepEqualObjects(after[name], first.after[name]),
  );
  return { before: { ...before, ...only(first.before, standing) }, after };
}

/** As the database keeps it: dates are texts there. */
const kept = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));

/**
 * Two people may save one record within one round trip. The back end takes records whole, so the slower
 * request puts back what the quicker one has changed. Whoever was quicker looks again with the next
 * syncs, and has the change made once more.
 */
export function lookAfter<Form extends object>({
  kind,
  ask,
  again,
  inTurn = (_, work) => work(),
}: Records<Form>) {
  const notesOn = (record?: number) =>
    and(eq(savedChanges.kind, kind), record ? eq(savedChanges.record, record) : undefined);

  async function look({ id, record, changedAt, created_at, ...change }: Note) {
    const now = await ask(record);
    const isLater = !now || now.changedAt - changedAt > PATIENCE;
    const lost = isLater ? {} : undone(change as unknown as Change<Form>, kept(now.form));
    if (Object.keys(lost).length > 0) await again(record, lost as Partial<Form>);
    // Whatever was on its way by then has arrived, or was given up.
    else if (!isLater && Date.now() - created_at < PATIENCE) return;
    await database.write((writer) => writer.delete(savedChanges).where(eq(savedChanges.id, id)));
  }

  return {
    /** The back end has accepted a change, at this time of its own. */
    async note(writer: Writer, record: number, change: Change<Form>, changedAt: number) {
      const earlier = await SavedChangeManager.where(notesOn(record), writer);
      const whole = earlier.reduce(
        (later, first) => joined(first as unknown as Change<Form>, later),
        kept(change),
      );
      await writer.delete(savedChanges).where(notesOn(record));
      const values = { kind, record, changedAt, created_at: Date.now(), ...whole };
      await SavedChangeManager.add(writer, [values]);
    },

    async lookAgain(): Promise<void> {
      for (const { id, record } of await SavedChangeManager.where(notesOn())) {
        await inTurn(record, async () => {
          const note = await SavedChangeManager.byLocalId(id);
          if (note) await look(note);
        }).catch((error) => {
          if (error instanceof SessionEnded) throw error;
          console.warn(`${kind}: a change could not be looked after`, error);
        });
      }
    },
  };
}

type Note = typeof savedChanges.$inferSelect;
