import { buildPhones } from '../../scripts/phoneBuild';

export default buildPhones;
