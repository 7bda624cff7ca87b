import { defineGetEndpoint } from '../http/defineEndpoint';
import { createMilkChartData } from '../ranch/milkChartData';

export const dashboardEndpoints = [
  defineGetEndpoint(
    '/dashboard/widget/all-milking-widget',
    { returnsWatermark: true },
    ({ ranch, store, timeZone }) => ({
      data: [{ milkingWidgetDtos: createMilkChartData(ranch, store.now(), timeZone) }],
    }),
  ),
];
