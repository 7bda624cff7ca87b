import { get } from '../http/endpoint';
import { milkProduction } from '../ranch/milk';

export const dashboardEndpoints = [
  get('/dashboard/widget/all-milking-widget', { now: true }, ({ ranch, store, timeZone }) => ({
    data: [{ milkingWidgetDtos: milkProduction(ranch, store.now(), timeZone) }],
  })),
];
