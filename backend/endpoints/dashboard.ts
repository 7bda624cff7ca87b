import { defineGet } from '../http/endpoint';
import { milkChartData } from '../ranch/milkProduction';

export const dashboardEndpoints = [
  defineGet(
    '/dashboard/widget/all-milking-widget',
    { returnsWatermark: true },
    ({ ranch, store, timeZone }) => ({
      data: [{ milkingWidgetDtos: milkChartData(ranch, store.now(), timeZone) }],
    }),
  ),
];
