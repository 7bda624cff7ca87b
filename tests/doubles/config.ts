import appConfig, { type Settings } from '../../app.config';
import { hardware } from '../helpers/hardware';

/** Settings of a development build that uses the test's server. */
export const config: Settings = {
  ...(appConfig().extra as Settings),
  ENVIRONMENT: 'test',
  get API_URL() {
    // The app reads this before each request, so the request counts as a step of `killAfter`.
    if (!hardware.step()) throw new Error('The app has been killed');
    return hardware.current.apiUrl;
  },
};

export const isProduction = false;
