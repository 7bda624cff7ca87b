import { and, inArray, notInArray } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { dashboardMilkProductionWidget as chartBars } from '@/database/tables/reportsAndMilkChart';
import { api } from '@/services/api';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { shareNextRun } from '@/utils/promises';
import { pullUnpaged } from '../shared/pullUnpaged';

const MilkProductionManager = createTableManager(chartBars, { keepOnPull: ['created_at'] });

/** Returns the bars of the milk production chart for all periods. */
export const getMilkProductionChart = () => MilkProductionManager.all();

/** Pulls the data of the milk production chart, which the server calculates for each request. */
export const pullMilkProduction = shareNextRun(async (): Promise<void> => {
  const stillSignedIn = createSessionGuard();
  const response = await api.GET_MILK_PRODUCTION_WIDGET();
  stillSignedIn();
  const records = response.result?.data?.[0]?.milkingWidgetDtos;
  if (!records) return;
  const now = Date.now();
  await pullUnpaged(
    ['dashboardMilkProductionWidget'],
    Promise.resolve(response),
    async (writer) => {
      await MilkProductionManager.storePulled(
        writer,
        records.map(({ id, topPerformingCow, ...record }) => ({
          created_at: now,
          updated_at: now,
          ...record,
          sv_id: id,
          topPerformingCow: topPerformingCow || null,
        })),
      );
      // Deletes bars of the chart that the server's response no longer contains. Bars of other
      // periods stay.
      await writer.delete(chartBars).where(
        and(
          inArray(
            chartBars.filterOption,
            records.map(({ filterOption }) => filterOption),
          ),
          notInArray(
            chartBars.sv_id,
            records.map(({ id }) => id),
          ),
        ),
      );
    },
  );
});
