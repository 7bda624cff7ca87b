import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { Text } from '../Text';
import { RecordList } from './RecordList';
import { SelectAllOrNoneBar } from './SelectAllOrNoneBar';

const fail = () => Promise.reject(new Error('Disk error'));
const rows = { items: [{ id: 'Cow 1' }], row: () => <Text>Cow 1</Text>, empty: { message: '' } };

test.each([
  [
    'selecting all rows',
    <SelectAllOrNoneBar key="" of="ANIMAL" count={1} onSelectNone={jest.fn()} onSelectAll={fail} />,
    () => fireEvent.press(screen.getByRole('button', { name: 'Select All' })),
  ],
  [
    'refreshing',
    <RecordList key="" {...rows} onRefresh={fail} />,
    () => {
      const [control] = screen.container.queryAll(({ type }) => /RefreshControl/.test(type));
      return control && fireEvent(control, 'refresh');
    },
  ],
  ['loading a further page', <RecordList key="" {...rows} error="Disk error" />, () => undefined],
])('an error in %s is shown together with the rows', async (_, list, act) => {
  jest.spyOn(console, 'log').mockImplementation();
  await render(<Provider store={store}>{list}</Provider>);
  await act();
  expect(await screen.findByText('Disk error')).toBeTruthy();
  expect(screen.getByText(/1/)).toBeTruthy();
});

test('a list without records says so only after the first sync', async () => {
  store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: true });
  await render(
    <Provider store={store}>
      <RecordList {...rows} items={[]} empty={{ message: 'No cattle!' }} />
    </Provider>,
  );
  await screen.findByLabelText('Loading...');
  expect(screen.queryByText('No cattle!')).toBeNull();
  await act(() => store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: false }));
  expect(screen.getByText('No cattle!')).toBeTruthy();
});
