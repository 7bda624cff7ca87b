import { bundleAppForPhones } from '../../scripts/bundleAppForPhones';

export default bundleAppForPhones;
