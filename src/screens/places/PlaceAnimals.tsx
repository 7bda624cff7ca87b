import { useState } from 'react';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { animalCount } from '@/components/animals/animalCount';
import { RecordList } from '@/components/lists/RecordList';
import { Text } from '@/components/Text';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { AddActivityButton } from '../AddActivityButton';
import { AnimalGroups, AnimalGroupsSheet } from './AnimalGroups';

interface Props {
  animals: readonly Animal[];
  loading: boolean;
}

/** Who stands in a pasture, with the groups that lead on. */
export function PlaceAnimals({ animals, loading }: Props) {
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
      <RecordList
        cards
        items={animals}
        row={(animal) => (
          <AnimalCard
            animal={animal}
            links={<AnimalGroups animal={animal} onMore={() => ask(animal)} />}
          />
        )}
        loading={loading}
        top={
          !loading && (
            <Text variant="title" role="heading">
              {animalCount(t, animals.length)}
            </Text>
          )
        }
        floating={<AddActivityButton animals={animals} />}
        empty={{
          scene: 'animals',
          message: t('NO_ANIMALS_FOUND'),
          description: t('NO_ANIMALS_FOUND_IN_PASTURE_DESCRIPTION'),
        }}
      />
      {asked && <AnimalGroupsSheet animal={asked} open={open} onClose={() => setOpen(false)} />}
    </>
  );
}
