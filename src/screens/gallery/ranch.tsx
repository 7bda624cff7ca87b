import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { ACTIVITY_ID } from '@/constants/activities';
import type { ActivityType, Animal, ListValue, Worker } from '@/store/rows';
import { type State, store } from '@/store/store';

/** A row of which only these columns matter. */
export const sample = <Row,>(values: Partial<Row>) => values as Row;

export const weaning = sample<ActivityType>({
  id: 'weaning',
  sv_id: ACTIVITY_ID.weaning,
  name: 'WEANING',
  activityKey: 'Weaning',
  smartCard: [{ labels: 'AGE', value: 'birthDate', func: 'calculateAge', display: '3' }],
});

const DAY = 24 * 60 * 60_000;
export const inDays = (days: number) => Date.now() + days * DAY;

export const cow = sample<Animal>({
  id: 'A-104',
  visualId: 'A-104',
  animalTypeId: 2,
  animalType: 'Cow',
  animalStatusId: 1,
  animalStatus: 'Active',
  birthDate: inDays(-1500),
});

export const calf = sample<Animal>({
  ...cow,
  id: 'C-208',
  visualId: 'C-208',
  animalTypeId: 3,
  animalGenderId: 2,
  animalGender: 'Heifer',
  birthDate: inDays(-200),
});

const real = store.getState();
const hours = sample<ListValue>({ id: '1', sv_id: 1, name: '2 hours' });
const state: State = {
  ...real,
  activity: { ...real.activity, activityType: [weaning] },
  worker: { workers: [sample<Worker>({ sv_id: 1, fullName: 'José Álvarez' })] },
  commonEnum: { commonEnum: { TaskEventDuration: [hours] } },
};

const ranch = { ...store, getState: () => state };

/** What cards look up in the store, whatever ranch is signed in on this device. */
export const SampleRanch = ({ children }: { children: ReactNode }) => (
  <Provider store={ranch}>{children}</Provider>
);
