import type { DryCow, MilkFigures, MilkingTime } from '../rows';
import { createSlice } from '../slice';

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

export const dashboardReducer = createSlice(initial, {
  GET_FILTERED_MILK_PRODUCTION_WIDGET_SUCCESS: (_, { data }) => ({
    filteredMilkingProductionWidgetData: data,
  }),
  GET_DRY_PERIOD_WIDGET_SUCCESS: (_, { data }) => ({ dryPeriodWidgetData: data }),
  GET_COWS_READY_FOR_MILKING_WIDGET_SUCCESS: (_, { data }) => ({ cowsReadyForMilkingData: data }),
  LOGOUT_SUCCESS: () => initial,
});
