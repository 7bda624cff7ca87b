import { type ComponentProps, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { HerdList } from '@/components/animals/HerdList';
import { Button } from '@/components/Button';
import { FloatingButton } from '@/components/FloatingButton';
import { useFields } from '@/components/fields/Fields';
import { RecordList, useSearch } from '@/components/lists/RecordList';
import { SelectionBar } from '@/components/lists/SelectionBar';
import { Initials } from '@/components/records/Initials';
import { Row } from '@/components/records/Row';
import { FilterSheet } from '@/components/sheets/FilterSheet';
import { radius, space, tone } from '@/components/theme';
import { canBeSelected } from '@/core/animals/facts';
import { toggled } from '@/core/animals/selection';
import type { Animal } from '@/store/rows';
import { calf, cow, weaning } from './ranch';
import { Held, Section } from './Section';

const nothing = () => undefined;
const names = ['Home Paddock', 'North Meadow', 'Creek Bottom', 'Old Orchard'];
const places = names.map((name) => ({ id: name, name }));
const error = 'We can’t reach the back end right now';

/** What a list says where it has no rows to show, or no more of them. */
const states = {
  empty: {
    floating: <FloatingButton icon="plus" label="Add Location" reason="No Internet Connection" />,
  },
  loading: { loading: true },
  failed: { error, onRetry: nothing },
  unfinished: { items: places.slice(0, 2), error, onRetry: nothing },
};

const named = ({ name }: { name: string }) => (
  <Row picture={<Initials name={name} />} title={name} onPress={nothing} />
);

const Places = (state: Partial<ComponentProps<typeof RecordList<(typeof places)[number]>>>) => (
  <View style={styles.list}>
    <RecordList
      items={[]}
      row={named}
      empty={{ message: 'No locations yet', description: 'Add the first one' }}
      {...state}
    />
  </View>
);

function Searched() {
  const { search, found } = useSearch(places, ({ name }) => name);
  return (
    <Places
      items={found}
      search={search}
      floating={<FloatingButton icon="plus" label="Add Location" onPress={nothing} />}
    />
  );
}

export const Lists = () => (
  <Section title="Lists of records">
    <Searched />
    {Object.entries(states).map(([name, state]) => (
      <Places key={name} {...state} />
    ))}
  </Section>
);

const sold = { ...cow, id: 'A-117', visualId: 'A-117', animalStatusId: 3, animalStatus: 'Sold' };
const animals = [cow, calf, sold].map((animal) => ({ ...animal, totalCount: 3 }));

/** Chosen for weaning: the calf may take it, the others are marked. */
function Herd() {
  const { search, found } = useSearch(animals, ({ visualId }) => visualId);
  const [chosen, choose] = useState<Animal[]>([calf]);
  return (
    <>
      <HerdList
        herd={{
          items: [...found],
          total: 3,
          loading: false,
          error: undefined,
          more: nothing,
          retry: nothing,
        }}
        search={search}
        filtered={false}
        chosen={chosen}
        onToggle={(animal) => choose(toggled(chosen, animal))}
        activity={weaning}
      />
      <SelectionBar
        of="ANIMAL"
        count={chosen.length}
        onNone={() => choose([])}
        onAll={() => choose(animals.filter(canBeSelected))}
      />
    </>
  );
}

export const Choosing = () => (
  <Section title="Choosing from a list">
    <View style={[styles.list, styles.herd]}>
      <Herd />
    </View>
    <AnimalCard animal={{ ...cow, visualId: 'Only to read' }} />
    <Filter />
  </Section>
);

function Filter() {
  const form = useFields({ start: { NAME: '' } });
  return (
    <Held start={false}>
      {(open, setOpen) => (
        <>
          <Button look="outline" label="Filter" onPress={() => setOpen(true)} />
          <FilterSheet
            open={open}
            onClose={() => setOpen(false)}
            form={form}
            title="Filters"
            fields={[{ name: 'NAME', label: 'NAME', control: 'text' }]}
            onApply={() => setOpen(false)}
            onClear={nothing}
          />
        </>
      )}
    </Held>
  );
}

const styles = StyleSheet.create({
  list: { height: 320, borderWidth: 1, borderColor: tone.line, borderRadius: radius.card },
  herd: { height: 560, overflow: 'hidden', marginHorizontal: -space.edge },
});
