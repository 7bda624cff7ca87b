import { asyncAction } from '@/store/asyncAction';
import { getDryCows, getNextMilkingTimes } from './dryAndMilkingCows';
import { getMilkProduction } from './milkProduction';

export const getMilkProductionWidget = asyncAction('GET_MILK_PRODUCTION_WIDGET', getMilkProduction);
export const getDryPeriodWidget = asyncAction('GET_DRY_PERIOD_WIDGET', () => getDryCows());
export const getCowsReadyForMilkingWidget = asyncAction(
  'GET_COWS_READY_FOR_MILKING_WIDGET',
  getNextMilkingTimes,
);
