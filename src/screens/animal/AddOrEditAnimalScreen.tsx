import { useParams } from '../navigation';
import { EditAnimalForm } from './EditAnimalForm';
import { NewAnimal } from './NewAnimalForm';
import { NewbornCalfForm } from './NewbornCalfForm';

/**
 * Shows the form for adding an animal, for editing an animal, or for a calf whose birth is being
 * recorded.
 */
export function AddOrEditAnimalScreen() {
  const { animals: animal, calf, isCalvingAlert } = useParams('AddAnimal');
  if (calf) return <NewbornCalfForm calf={calf} />;
  return animal ? <EditAnimalForm animal={animal} /> : <NewAnimal isCow={isCalvingAlert} />;
}
