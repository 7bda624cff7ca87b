import { FirstAnimal } from '@/screens/animal/FirstAnimal';
import { AddRanchScreen } from '@/screens/setup/AddRanchScreen';

/** What somebody without a ranch begins with. */
export const FirstRanch = () => <AddRanchScreen AnimalStep={FirstAnimal} />;
