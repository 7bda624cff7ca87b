import { StyleSheet, View } from 'react-native';
import { AnimalCard } from '@/components/animals/AnimalCard';
import { Button } from '@/components/Button';
import { FloatingButton } from '@/components/FloatingButton';
import { useFields } from '@/components/fields/Fields';
import { RecordList, useSearch } from '@/components/lists/RecordList';
import { SelectionBar } from '@/components/lists/SelectionBar';
import { Initials } from '@/components/records/Initials';
import { Row } from '@/components/records/Row';
import { FilterSheet } from '@/components/sheets/FilterSheet';
import { radius, tone } from '@/components/theme';
import type { Animal } from '@/store/rows';
import { Held, Section } from './Section';

const nothing = () => undefined;
const names = ['Home Paddock', 'North Meadow', 'Creek Bottom', 'Old Orchard'];
const places = names.map((name) => ({ id: name, name }));
const empty = { message: 'No locations yet', description: 'Add the first one' };

function Searched() {
  const { search, found } = useSearch(places, ({ name }) => name);
  return (
    <RecordList
      items={found}
      search={search}
      row={({ name }) => <Row picture={<Initials name={name} />} title={name} onPress={nothing} />}
      empty={empty}
      floating={<FloatingButton icon="plus" label="Add Location" onPress={nothing} />}
    />
  );
}

export const Lists = () => (
  <Section title="Lists of records">
    <View style={styles.list}>
      <Searched />
    </View>
    <View style={styles.list}>
      <RecordList
        items={[]}
        row={nothing}
        empty={empty}
        floating={
          <FloatingButton icon="plus" label="Add Location" reason="No Internet Connection" />
        }
      />
    </View>
    <View style={styles.list}>
      <RecordList items={[]} row={nothing} empty={empty} loading />
    </View>
    <View style={styles.list}>
      <RecordList
        items={[]}
        row={nothing}
        empty={empty}
        error="We can’t reach the back end right now"
        onRetry={nothing}
      />
    </View>
  </Section>
);

const cow = {
  id: 'A-104',
  visualId: 'A-104',
  animalTypeId: 2,
  animalType: 'Cow',
  animalStatusId: 1,
  animalStatus: 'Active',
} as unknown as Animal;

export const Choosing = () => (
  <Section title="Choosing from a list">
    <Held start={false}>
      {(chosen, choose) => (
        <AnimalCard
          animal={cow}
          chosen={chosen}
          onPress={nothing}
          onChoose={() => choose(!chosen)}
        />
      )}
    </Held>
    <AnimalCard animal={{ ...cow, visualId: 'Only to read' }} />
    <SelectionBar text="2 animals selected" onNone={nothing} onAll={nothing} />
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
});
