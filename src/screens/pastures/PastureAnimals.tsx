import { useState } from 'react';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/recordTypes';
import { AnimalsOfPastureOrGroup } from '../AnimalsOfPastureOrGroup';
import { AnimalGroups, GroupsOfAnimalSheet } from './GroupsOfAnimal';

interface Props {
  animals: readonly Animal[];
  loading: boolean;
}

/** Lists the animals of a pasture, each with links to its cattle groups. */
export function PastureAnimals({ animals, loading }: Props) {
  const t = useTranslate();
  /**
   * The animal whose cattle groups the bottom sheet shows. Stays set while the sheet closes, so
   * that its content does not disappear during the animation.
   */
  const [sheetAnimal, setSheetAnimal] = useState<Animal>();
  const [open, setOpen] = useState(false);
  const showGroups = (animal: Animal) => {
    setSheetAnimal(animal);
    setOpen(true);
  };
  return (
    <>
      <AnimalsOfPastureOrGroup
        animals={animals}
        loading={loading}
        links={(animal) => <AnimalGroups animal={animal} onMore={() => showGroups(animal)} />}
        emptyDescription={t('NO_ANIMALS_FOUND_IN_PASTURE_DESCRIPTION')}
      />
      {sheetAnimal && (
        <GroupsOfAnimalSheet animal={sheetAnimal} open={open} onClose={() => setOpen(false)} />
      )}
    </>
  );
}
