import { getEndpoint } from '../http/endpoint';
import { milkProduction } from '../ranch/milk';

export const dashboardEndpoints = [
  getEndpoint(
    '/dashboard/widget/all-milking-widget',
    { now: true },
    ({ ranch, store, timeZone }) => ({
      data: [{ milkingWidgetDtos: milkProduction(ranch, store.now(), timeZone) }],
    }),
  ),
];
