import appConfig, { type Settings } from '../../app.config';
import { hardware } from '../helpers/hardware';

/** A developer's build, whose back end is that of the test. */
export const config: Settings = {
  ...(appConfig().extra as Settings),
  ENVIRONMENT: 'test',
  get API_URL() {
    // Asked before each request.
    if (!hardware.step()) throw new Error('The application has been killed');
    return hardware.current.apiUrl;
  },
};

export const isProduction = false;
