import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { Text } from '../Text';
import { RecordList } from './RecordList';
import { SelectionBar } from './SelectionBar';

const fail = () => Promise.reject(new Error('Disk error'));
const rows = { items: [{ id: 'Cow 1' }], row: () => <Text>Cow 1</Text>, empty: { message: '' } };

test.each([
  [
    'choosing all',
    <SelectionBar key="" of="ANIMAL" count={1} onSelectNone={jest.fn()} onSelectAll={fail} />,
    () => fireEvent.press(screen.getByRole('button', { name: 'Select All' })),
  ],
  [
    'a refresh',
    <RecordList key="" {...rows} onRefresh={fail} />,
    () => {
      const [control] = screen.container.queryAll(({ type }) => /RefreshControl/.test(type));
      return control && fireEvent(control, 'refresh');
    },
  ],
  ['a page after the first', <RecordList key="" {...rows} error="Disk error" />, () => undefined],
])('%s that fails says so beside what is shown', async (_, list, act) => {
  jest.spyOn(console, 'log').mockImplementation();
  await render(<Provider store={store}>{list}</Provider>);
  await act();
  expect(await screen.findByText('Disk error')).toBeTruthy();
  expect(screen.getByText(/1/)).toBeTruthy();
});
