import { type ReactNode, useDeferredValue, useEffect, useRef, useState } from 'react';
import { isHighlighted } from '@/core/activities/eligibility';
import { animalKey } from '@/core/animals/animalTraits';
import { getHerdPage } from '@/core/animals/herd';
import { pullAnimals } from '@/core/animals/pull';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { AnimalFilters } from '@/store/filters';
import type { ActivityType, Animal, ListedAnimal } from '@/store/rows';
import { useDataVersion } from '../hooks/useDataVersion';
import { RecordList } from '../lists/RecordList';
import { usePages } from '../lists/usePages';
import { MessageSheet } from '../sheets/MessageSheet';
import { AnimalCard } from './AnimalCard';
import { LastActivityLines } from './LastActivityLines';

/** The herd that meets some filters, page by page: `const herd = useHerd(filters)` */
export function useHerdPages(filters: Partial<AnimalFilters>) {
  const pages = usePages(
    (page) => getHerdPage(filters, page),
    JSON.stringify(filters),
    useDataVersion(),
  );
  return { ...pages, total: pages.items[0]?.totalCount ?? 0 };
}

interface Props {
  herd: ReturnType<typeof useHerdPages>;
  search: { value: string; onChange: (text: string) => void };
  /** Filters are set: an empty list is no empty ranch. */
  filtered: boolean;
  chosen: readonly Animal[];
  onToggle: (animal: Animal) => void;
  /** A press on a card; it chooses the animal where it isn't given, or once others are chosen. */
  onOpen?: (animal: Animal) => void;
  /** What the animals are chosen for: their cards tell what helps with that, and who may not take it. */
  activity?: ActivityType;
  top?: ReactNode;
  floating?: ReactNode;
}

/** The herd to look through and to choose from; the herd list and the form of an event show it. */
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
  // By both names: a sync may have given it a number since it was chosen.
  const keys = new Set(useDeferredValue(chosen).flatMap((one) => [one.id, animalKey(one)]));
  /** The animal whose mark was asked about. */
  const [unfit, setUnfit] = useState<Animal>();
  /** A card asks when it is pressed: the first choice would else draw all of them again. */
  const press = useRef(onToggle);
  useEffect(() => {
    press.current = chosen.length > 0 || !onOpen ? onToggle : onOpen;
  });

  const row = (animal: ListedAnimal, isChosen: boolean) => (
    <AnimalCard
      animal={animal}
      chosen={isChosen}
      onPress={() => press.current(animal)}
      onChoose={() => onToggle(animal)}
      onWarningPress={
        activity && isHighlighted(animal, activity.sv_id) ? () => setUnfit(animal) : undefined
      }
    >
      {activity && <LastActivityLines animal={animal} activity={activity} />}
    </AnimalCard>
  );

  return (
    <>
      <RecordList
        cards
        items={herd.items}
        row={row}
        isChosen={(animal) => keys.has(animal.id) || keys.has(animalKey(animal))}
        search={{ ...search, placeholder: t('SEARCH_BY_VISUAL_ID') }}
        filtered={filtered}
        loading={herd.loading}
        error={herd.error}
        onRetry={herd.retry}
        onEndReached={herd.loadMore}
        onRefresh={() => pullAnimals().then(herd.retry)}
        empty={{
          illustration: 'animals',
          message: t('NO_ANIMAL_FOUND'),
          description: t('NO_ANIMAL_FOUND_DESCRIPTION'),
        }}
        top={top}
        floating={floating}
      />
      <MessageSheet
        open={unfit !== undefined}
        onClose={() => setUnfit(undefined)}
        text={t('INELIGIBLE_ANIMAL_ACTIVITY')
          .replace('$', unfit?.visualId ?? '')
          .replace('@', t(toTranslationKey(activity?.name)))}
        button={t('OK')}
      />
    </>
  );
}
