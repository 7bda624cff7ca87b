import { createAsyncAction } from '@/store/asyncAction';
import { getDryCows, getNextMilkingTimes } from './dryAndMilkingCows';
import { getMilkProduction } from './milkProduction';

export const getMilkProductionWidget = createAsyncAction(
  'GET_MILK_PRODUCTION_WIDGET',
  getMilkProduction,
);
export const getDryPeriodWidget = createAsyncAction('GET_DRY_PERIOD_WIDGET', () => getDryCows());
export const getCowsReadyForMilkingWidget = createAsyncAction(
  'GET_COWS_READY_FOR_MILKING_WIDGET',
  getNextMilkingTimes,
);
