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
  load('GET_FILTERED_MILK_PRODUCTION_WIDGET', [], (_, { data }) => ({
    filteredMilkingProductionWidgetData: data,
  })),
  load('GET_DRY_PERIOD_WIDGET', [], (_, { data }) => ({ dryPeriodWidgetData: data })),
  load('GET_COWS_READY_FOR_MILKING_WIDGET', [], (_, { data }) => ({
    cowsReadyForMilkingData: data,
  })),
  { LOGOUT_SUCCESS: () => initial },
);
