import { useParams } from '../navigation';
import { CalfForm } from './CalfForm';
import { EditAnimalForm } from './EditAnimalForm';
import { NewAnimal } from './NewAnimalForm';

/**
 * Shows the form for adding an animal, for editing an animal, or for a calf whose birth is being
 * recorded.
 */
export function AddOrEditAnimalScreen() {
  const { animals: animal, calf, isCalvingAlert } = useParams('AddAnimal');
  if (calf) return <CalfForm calf={calf} />;
  return animal ? <EditAnimalForm animal={animal} /> : <NewAnimal isCow={isCalvingAlert} />;
}
