import { type ReactNode, useDeferredValue, useEffect, useRef, useState } from 'react';
import { isHighlightedAsIneligible } from '@/core/activities/animalEligibility';
import { getServerOrLocalId } from '@/core/animals/animalTraits';
import { getHerdPage } from '@/core/animals/herdQueries';
import { pullHerdChanges } from '@/core/animals/pullHerdChanges';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/defaultListFilters';
import type { ActivityType, Animal, AnimalListItem } from '@/store/recordTypes';
import { useLocalDataVersion } from '../hooks/useLocalData';
import { RecordList } from '../lists/RecordList';
import { usePagedList } from '../lists/usePagedList';
import { MessageSheet } from '../sheets/MessageSheet';
import { AnimalCard } from './AnimalCard';
import { AnimalFactLines } from './AnimalFactLines';

/** Loads the animals that match the filters, page by page: `const herd = useHerdPages(filters)` */
export function useHerdPages(filters: Partial<AnimalFilters>) {
  const pages = usePagedList(
    (page) => getHerdPage(filters, page),
    JSON.stringify(filters),
    useLocalDataVersion(),
  );
  return { ...pages, total: pages.items[0]?.totalCount ?? 0 };
}

interface Props {
  herd: ReturnType<typeof useHerdPages>;
  search: { value: string; onChange: (text: string) => void };
  /**
   * True if filters are set. An empty list then says that no animal matches the filters, instead of
   * that the ranch has no animals.
   */
  filtered: boolean;
  chosen: readonly Animal[];
  onToggle: (animal: Animal) => void;
  /**
   * Called when an animal's card is pressed. Without this function, or while other animals are
   * selected, pressing a card selects the animal.
   */
  onOpen?: (animal: Animal) => void;
  /**
   * The activity for which the user selects animals. Cards then show facts for this activity, and
   * mark unsuitable animals.
   */
  activity?: ActivityType;
  top?: ReactNode;
  floating?: ReactNode;
}

/**
 * A list of animals to open or select, with search. The herd screen and the form of an event use
 * it.
 */
export function HerdList({
  herd,
  search,
  filtered,
  chosen,
  onToggle,
  onOpen,
  activity,
  top,
  floating,
}: Props) {
  const t = useTranslate();
  // A selected animal is found by its local id or by its server id. A new animal has only a local
  // id until a sync adds the server id, which can happen after the user has selected the animal.
  const chosenKeys = new Set(
    useDeferredValue(chosen).flatMap((animal) => [animal.id, getServerOrLocalId(animal)]),
  );
  /** The animal whose warning is shown in a sheet. */
  const [warnedAnimal, setWarnedAnimal] = useState<Animal>();
  /**
   * The functions that run when a card or its checkbox is pressed. Cards read them from a ref, so that
   * selecting an animal doesn't render all cards again.
   */
  const handlers = useRef({ press: onToggle, toggle: onToggle });
  useEffect(() => {
    const press = chosen.length > 0 || !onOpen ? onToggle : onOpen;
    handlers.current = { press, toggle: onToggle };
  });

  const row = (animal: AnimalListItem, isChosen: boolean) => (
    <AnimalCard
      animal={animal}
      chosen={isChosen}
      onPress={() => handlers.current.press(animal)}
      onChoose={() => handlers.current.toggle(animal)}
      onWarningPress={
        activity && isHighlightedAsIneligible(animal, activity.sv_id)
          ? () => setWarnedAnimal(animal)
          : undefined
      }
    >
      {activity && <AnimalFactLines animal={animal} activity={activity} />}
    </AnimalCard>
  );

  return (
    <>
      <RecordList
        cards
        items={herd.items}
        row={row}
        isChosen={(animal) =>
          chosenKeys.has(animal.id) || chosenKeys.has(getServerOrLocalId(animal))
        }
        search={{ ...search, placeholder: t('SEARCH_BY_VISUAL_ID') }}
        filtered={filtered}
        loadedKey={herd.loadedKey}
        loading={herd.loading}
        error={herd.error}
        onRetry={herd.retry}
        onEndReached={herd.loadMore}
        onRefresh={() => pullHerdChanges().then(herd.retry)}
        empty={{
          illustration: 'animals',
          message: t('NO_ANIMAL_FOUND'),
          description: t('NO_ANIMAL_FOUND_DESCRIPTION'),
        }}
        top={top}
        floating={floating}
      />
      <MessageSheet
        open={warnedAnimal !== undefined}
        onClose={() => setWarnedAnimal(undefined)}
        text={fillPlaceholders(
          t('INELIGIBLE_ANIMAL_ACTIVITY'),
          warnedAnimal?.visualId ?? '',
          t(toTranslationKey(activity?.name)),
        )}
        button={t('OK')}
      />
    </>
  );
}
