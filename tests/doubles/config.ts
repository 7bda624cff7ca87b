import appConfig, { type Settings } from '../../app.config';
import { hardware } from '../helpers/simulatedPhoneHardware';

/** Settings of a development build that uses the test's server. */
export const config: Settings = {
  ...(appConfig().extra as Settings),
  ENVIRONMENT: 'test',
  get API_URL() {
    // The app reads this setting before each request. Reading it therefore counts as a network
    // access for `killAfter`, by which tests simulate that the app is killed.
    if (!hardware.step()) throw new Error('The app has been killed');
    return hardware.current.apiUrl;
  },
};

export const isProduction = false;
