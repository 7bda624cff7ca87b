import { createAsyncAction } from '@/store/asyncAction';
import { getCowsToMilkByHour, getDryCows } from './dryAndMilkingCows';
import { getMilkProductionChart } from './pulledMilkProductionChart';

export const getMilkProductionWidget = createAsyncAction(
  'GET_MILK_PRODUCTION_WIDGET',
  getMilkProductionChart,
);
export const getDryPeriodWidget = createAsyncAction('GET_DRY_PERIOD_WIDGET', () => getDryCows());
export const getCowsReadyForMilkingWidget = createAsyncAction(
  'GET_COWS_READY_FOR_MILKING_WIDGET',
  getCowsToMilkByHour,
);
