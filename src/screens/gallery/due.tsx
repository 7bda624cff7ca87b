import { StyleSheet, View } from 'react-native';
import { AlertCards } from '@/components/animals/AlertCards';
import { CalvingCards } from '@/components/animals/CalvingCards';
import { EmptyCard } from '@/components/records/Widget';
import { TaskCards } from '@/components/tasks/TaskCards';
import { radius, space, tone } from '@/components/theme';
import { ACTIVITY_ID } from '@/constants/activities';
import { colors } from '@/constants/colors';
import type { AnimalAlert, CalvingCow, Task } from '@/store/rows';
import { calf, cow, inDays, sample } from './ranch';
import { Section } from './Section';

const nothing = () => undefined;

const alerts = ['C-208', 'C-211'].map((visualId) =>
  sample<AnimalAlert>({ ...calf, id: visualId, visualId, taskTypeDesc: ACTIVITY_ID.weaning }),
);

const task = sample<Task>({
  id: 'weaning',
  name: 'Wean the spring calves',
  taskTypeDesc: String(ACTIVITY_ID.weaning),
  dueDate: '2026-03-05T14:00:00Z',
  durationId: 1,
  children: [{ entityName: 'ApplicationUser', entityId: 1, statusId: 1 }],
});
const tasks = [
  task,
  { ...task, id: 'fence', name: 'Mend the fence', taskTypeDesc: '0', durationId: 0, children: [] },
];

/** One of each priority. */
const cows = [-3, 10, 45, 100].map((days, at) =>
  sample<CalvingCow>({
    ...cow,
    id: `B-0${at + 31}`,
    visualId: `B-0${at + 31}`,
    colorId: at,
    colorCode: colors.yellow,
    dueDate: inDays(days),
    breedingActivityDate: inDays(days - 283),
    breedingMethod: 'NATURAL',
  }),
);

export const Due = () => (
  <Section title="What is due">
    <View style={styles.ground}>
      <AlertCards title="Activity Alerts" alerts={alerts} onPerform={nothing} onIgnore={nothing} />
      <AlertCards title="Activity Alerts" alerts={[]} onPerform={nothing} onIgnore={nothing} />
      <TaskCards title="Schedule" tasks={tasks} onOpen={nothing} />
      <TaskCards title="Schedule" tasks={[]} onOpen={nothing} failed onRetry={nothing} />
      <CalvingCards title="Cows Ready for Calving" cows={cows} onPress={nothing} />
      <CalvingCards
        title="Cows Ready for Calving"
        cows={[]}
        onPress={nothing}
        empty={<EmptyCard scene="animals" text="No cows added" />}
      />
    </View>
  </Section>
);

const styles = StyleSheet.create({
  ground: {
    gap: space.xl,
    padding: space.edge,
    marginHorizontal: -space.edge,
    borderRadius: radius.card,
    backgroundColor: tone.ground,
  },
});
