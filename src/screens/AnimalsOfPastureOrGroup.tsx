import type { ReactNode } from 'react';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { joinTexts } from '@/components/capitalization';
import { FloatingButton } from '@/components/FloatingButton';
import { RecordList } from '@/components/lists/RecordList';
import { Text } from '@/components/Text';
import { statusIds } from '@/constants/animals';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/recordTypes';
import { openRoute } from './navigation';

interface Props {
  animals: readonly Animal[];
  loading?: boolean;
  /** Links that each animal's card shows, for example to the animal's groups. */
  links: (animal: Animal) => ReactNode;
  onPress?: (animal: Animal) => void;
  /** Content above the line with the number of animals. */
  top?: ReactNode;
  /** Text that explains why the list contains no animals. */
  emptyDescription: string;
}

/**
 * Lists the animals of a group or pasture, with a button that starts an activity for all animals
 * with the status "Active".
 */
export function AnimalsOfPastureOrGroup({
  animals,
  loading,
  links,
  onPress,
  top,
  emptyDescription,
}: Props) {
  const t = useTranslate();
  return (
    <RecordList
      cards
      items={animals}
      row={(animal) => (
        <AnimalCard
          animal={animal}
          links={links(animal)}
          onPress={onPress && (() => onPress(animal))}
        />
      )}
      loading={loading}
      top={
        !loading && (
          <>
            {top}
            <Text variant="title" role="heading">
              {joinTexts(animals.length, t(animals.length === 1 ? 'ANIMAL' : 'ANIMALS'))}
            </Text>
          </>
        )
      }
      floating={<AddActivityButton animals={animals} />}
      empty={{
        illustration: 'animals',
        message: t('NO_ANIMALS_FOUND'),
        description: emptyDescription,
      }}
    />
  );
}

function AddActivityButton({ animals }: Pick<Props, 'animals'>) {
  const t = useTranslate();
  const selectedAnimals = animals.filter(
    ({ isDeleted, animalStatusId }) => !isDeleted && animalStatusId === statusIds.Active,
  );
  if (selectedAnimals.length === 0) return null;
  return (
    <FloatingButton
      icon="plus"
      label={t('ADD_ACTIVITY')}
      onPress={() =>
        openRoute('ChooseActivity', {
          selectedAnimals,
          animalIds: selectedAnimals.map(({ sv_id }) => sv_id),
        })
      }
    />
  );
}
