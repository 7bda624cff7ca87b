import { animalCount } from '@/components/animals/animalCount';
import { DateField, DateTimeField } from '@/components/dates/DateField';
import { type DateRange, DateRangeField } from '@/components/dates/DateRangeField';
import { AmountField } from '@/components/fields/AmountField';
import { ColorChoice } from '@/components/fields/ColorChoice';
import type { ListKey } from '@/components/fields/listItem';
import { MultiPillChoice, PillChoice } from '@/components/fields/PillChoice';
import { SearchField } from '@/components/fields/SearchField';
import { MultiSelectField, SelectField } from '@/components/fields/SelectField';
import { TextArea, TextField } from '@/components/fields/TextField';
import { t } from '@/localization/i18n';
import { Held, Section } from './Section';

const LONG = 'A very long text that does not end where the field ends but goes on and on';

const breeds = [
  'Angus',
  'Brahman',
  'Brown Swiss',
  'Charolais',
  'Hereford',
  'Holstein Friesian',
  'Jersey',
].map((name, index) => ({ sv_id: index + 1, name }));

const pastures = Array.from({ length: 5000 }, (_, index) => ({
  sv_id: index + 1,
  name: `Pasture ${index + 1}`,
}));

const sexes = [
  { id: 1, name: 'Bull calf' },
  { id: 2, name: 'Heifer calf' },
];
const findings = ['Healthy', 'Limping', 'Swollen udder', 'Thin', 'Nervous'].map((name, id) => ({
  id,
  name,
}));
const tagColors = [
  ['White', '#FFFFFF'],
  ['Yellow', '#F5BE38'],
  ['Orange', '#EF7424'],
  ['Green', '#25A96D'],
  ['Blue', '#275F9E'],
].map(([name, description], index) => ({ sv_id: index + 1, name, description }));

async function addBreed(name: string) {
  await new Promise((resolve) => setTimeout(resolve, 600));
  if (breeds.some((breed) => breed.name.toLowerCase() === name.trim().toLowerCase()))
    throw new Error('Breed already exists with same name');
  return { id: name, name };
}

export const TextFields = () => (
  <Section title="Text">
    <Held start="">
      {(value, change) => (
        <TextField
          label="Empty"
          placeholder="Enter visual ID"
          value={value}
          onChange={change}
          required
        />
      )}
    </Held>
    <Held start="1250">
      {(value, change) => (
        <AmountField
          label="Weight"
          value={value}
          onChange={change}
          unit="lb"
          info={{ text: 'The weight of the whole animal, as the scale shows it.', button: 'OK' }}
        />
      )}
    </Held>
    <Held start="">
      {(value, change) => (
        <TextField
          label="Invalid"
          placeholder="Enter weight"
          value={value}
          onChange={change}
          required
          error={value ? undefined : 'Weight is required'}
        />
      )}
    </Held>
    <Held start="secret">
      {(value, change) => (
        <TextField label="Password" icon="password" value={value} onChange={change} secure />
      )}
    </Held>
    <TextField label="Disabled" value="A-104" onChange={() => undefined} disabled required />
    <TextField label="To read" value="10.5" unit="L" onChange={() => undefined} readOnly />
    <TextField label={LONG} value={LONG} onChange={() => undefined} />
    <Held start="">
      {(value, change) => (
        <TextArea label="Notes" placeholder="Add notes" value={value} onChange={change} />
      )}
    </Held>
    <Held start="">{(value, change) => <SearchField value={value} onChange={change} />}</Held>
  </Section>
);

export const ChoiceFields = () => (
  <Section title="Lists">
    <Held start={undefined as ListKey | undefined}>
      {(value, change) => (
        <SelectField
          label="Location"
          placeholder="Select location"
          options={pastures}
          caption={({ sv_id }) => animalCount(t, sv_id % 60)}
          value={value}
          onChange={change}
          required
        />
      )}
    </Held>
    <Held start={3 as ListKey}>
      {(value, change) => (
        <SelectField
          label="Breed"
          placeholder="Select breed"
          options={breeds}
          value={value}
          onChange={change}
          add={{ label: 'Add new breed', inputLabel: 'Breed name', minLength: 3, onAdd: addBreed }}
        />
      )}
    </Held>
    <Held start={[1, 5] as ListKey[]}>
      {(value, change) => (
        <MultiSelectField
          label="Breed"
          placeholder="Select breeds"
          options={breeds}
          value={value}
          onChange={change}
        />
      )}
    </Held>
    <SelectField
      label="Sire"
      placeholder="Select sire"
      options={[]}
      empty={{ message: 'No sire found', description: 'Add a bull to your herd first.' }}
      value={null}
      onChange={() => undefined}
      error="Sire is required"
    />
    <SelectField label="Disabled" options={breeds} value={1} onChange={() => undefined} disabled />
  </Section>
);

export const DateFields = () => (
  <Section title="Dates">
    <Held start={new Date(2026, 2, 5) as Date | null}>
      {(value, change) => <DateField label="Date" value={value} onChange={change} required />}
    </Held>
    <Held start={null as DateRange | null}>
      {(value, change) => <DateRangeField label="Period" value={value} onChange={change} />}
    </Held>
    <Held start={null as Date | null}>
      {(value, change) => <DateTimeField label="Date & time" value={value} onChange={change} />}
    </Held>
    <DateField label="Disabled" value={new Date(2026, 2, 5)} onChange={() => undefined} disabled />
  </Section>
);

export const Pills = () => (
  <Section title="Pills">
    <Held start={1 as ListKey}>
      {(value, change) => (
        <PillChoice label="Gender" options={sexes} value={value} onChange={change} required />
      )}
    </Held>
    <Held start={[0, 3] as ListKey[]}>
      {(value, change) => (
        <MultiPillChoice label="Findings" options={findings} value={value} onChange={change} />
      )}
    </Held>
    <PillChoice label="Disabled" options={sexes} value={2} onChange={() => undefined} disabled />
    <Held start={2 as ListKey}>
      {(value, change) => (
        <ColorChoice label="Ear tag color" options={tagColors} value={value} onChange={change} />
      )}
    </Held>
  </Section>
);
