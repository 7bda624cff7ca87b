import { bundleAppForPhones } from '../../scripts/phoneBuild';

export default bundleAppForPhones;
