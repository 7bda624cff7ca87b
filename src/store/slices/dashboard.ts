import type { DryCow, MilkFigures, MilkingTime } from '../rows';
import { createSlice, load } from '../slice';

interface DashboardState {
  /** The figures of the chosen period. */
  filteredMilkingProductionWidgetData: MilkFigures[];
  dryPeriodWidgetData: DryCow[];
  cowsReadyForMilkingData: MilkingTime[];
}

const initial: DashboardState = {
  filteredMilkingProductionWidgetData: [],
  dryPeriodWidgetData: [],
  cowsReadyForMilkingData: [],
};

export const dashboardReducer = createSlice(
  initial,
  load('GET_FILTERED_MILK_PRODUCTION_WIDGET', {
    into: 'filteredMilkingProductionWidgetData',
    from: 'data',
  }),
  load('GET_DRY_PERIOD_WIDGET', { into: 'dryPeriodWidgetData', from: 'data' }),
  load('GET_COWS_READY_FOR_MILKING_WIDGET', { into: 'cowsReadyForMilkingData', from: 'data' }),
  { LOGOUT_SUCCESS: () => initial },
);
