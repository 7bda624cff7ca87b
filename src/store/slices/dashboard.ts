import { createSliceReducer } from '../createSliceReducer';
import type { CowsToMilkInHour, DashboardData, DryCow, MilkChartBar } from '../recordTypes';

interface DashboardState extends DashboardData {
  /** Data of the milk production chart for every period that users can select. */
  milkProduction: MilkChartBar[];
  dryPeriodWidgetData: DryCow[];
  cowsReadyForMilkingData: CowsToMilkInHour[];
}

const initial: DashboardState = {
  readOf: '',
  failed: [],
  milkProduction: [],
  dryPeriodWidgetData: [],
  cowsReadyForMilkingData: [],
};

export const dashboardReducer = createSliceReducer(initial, {
  GET_MILK_PRODUCTION_WIDGET_SUCCESS: (_, { data }) => ({ milkProduction: data }),
  GET_DRY_PERIOD_WIDGET_SUCCESS: (_, { data }) => ({ dryPeriodWidgetData: data }),
  GET_COWS_READY_FOR_MILKING_WIDGET_SUCCESS: (_, { data }) => ({ cowsReadyForMilkingData: data }),
  DASHBOARD_READ: (_, read) => read,
  LOGOUT_SUCCESS: () => initial,
});
