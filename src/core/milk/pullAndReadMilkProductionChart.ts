import { and, inArray, notInArray } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { dashboardMilkProductionWidget as chartBars } from '@/database/tables/reportsAndMilkChart';
import { api } from '@/services/api';
import { shareNextRun } from '@/utils/promises';
import { pullUnpaged } from '../shared/pullUnpaged';

const MilkProductionManager = createTableManager(chartBars, { keepOnPull: ['created_at'] });

/** Returns the bars of the milk production chart for all periods. */
export const getMilkProductionChart = () => MilkProductionManager.all();

/** Pulls the data of the milk production chart, which the server calculates for each request. */
export const pullMilkProduction = shareNextRun(() =>
  pullUnpaged(
    ['dashboardMilkProductionWidget'],
    api.GET_MILK_PRODUCTION_WIDGET(),
    async (writer, result) => {
      const records = result?.data?.[0]?.milkingWidgetDtos;
      if (!records) return false;
      const now = Date.now();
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
      return writer.delete(chartBars).where(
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
  ),
);
