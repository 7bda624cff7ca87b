import { and, inArray, notInArray } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { dashboardMilkProductionWidget as figures } from '@/database/tables/account';
import { api } from '@/services/api';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { pullUnpaged } from '../shared/pullUnpaged';
import { shareNextRun } from '../shared/singleFlight';

const MilkFigureManager = tableManager(figures, { keepOnPull: ['created_at'] });

/** The bars of all periods, in their order. */
export const getMilkProduction = () => MilkFigureManager.all();

/** Brings the figures, which the back end works out anew each time. */
export const pullMilkProduction = shareNextRun(async (): Promise<void> => {
  const stillSignedIn = createSessionGuard();
  const answer = await api.GET_MILK_PRODUCTION_WIDGET();
  stillSignedIn();
  const records = answer.result?.data?.[0]?.milkingWidgetDtos;
  if (!records) return;
  const now = Date.now();
  await pullUnpaged(['dashboardMilkProductionWidget'], Promise.resolve(answer), async (writer) => {
    await MilkFigureManager.storePulled(
      writer,
      records.map(({ id, topPerformingCow, ...record }) => ({
        created_at: now,
        updated_at: now,
        ...record,
        sv_id: id,
        topPerformingCow: topPerformingCow || null,
      })),
    );
    // What the period consisted of before.
    await writer.delete(figures).where(
      and(
        inArray(
          figures.filterOption,
          records.map(({ filterOption }) => filterOption),
        ),
        notInArray(
          figures.sv_id,
          records.map(({ id }) => id),
        ),
      ),
    );
  });
});
