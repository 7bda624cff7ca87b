import { useState } from 'react';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { AnimalListWithActivityButton } from '../AnimalListWithActivityButton';
import { AnimalGroups, AnimalGroupsSheet } from './AnimalGroups';

interface Props {
  animals: readonly Animal[];
  loading: boolean;
}

/** Who stands in a pasture, with the groups that lead on. */
export function PastureAnimals({ animals, loading }: Props) {
  const t = useTranslate();
  /** Whose groups the sheet shows; it keeps them while it slides away. */
  const [asked, setAsked] = useState<Animal>();
  const [open, setOpen] = useState(false);
  const ask = (animal: Animal) => {
    setAsked(animal);
    setOpen(true);
  };
  return (
    <>
      <AnimalListWithActivityButton
        animals={animals}
        loading={loading}
        links={(animal) => <AnimalGroups animal={animal} onMore={() => ask(animal)} />}
        emptyDescription={t('NO_ANIMALS_FOUND_IN_PASTURE_DESCRIPTION')}
      />
      {asked && <AnimalGroupsSheet animal={asked} open={open} onClose={() => setOpen(false)} />}
    </>
  );
}
