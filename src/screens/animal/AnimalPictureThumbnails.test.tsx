import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { AnimalPictureThumbnails } from './AnimalPictureThumbnails';

test('a damaged picture shows a message instead of a spinner', async () => {
  store.dispatch({ type: 'NETWORK_SUCCESS', payload: { data: true } } as never);
  await render(
    <Provider store={store}>
      <AnimalPictureThumbnails pictures={[{ id: 1, url: 'https://ranch/damaged.jpg' }] as never} />
    </Provider>,
  );
  expect(screen.getByLabelText('Loading...')).toBeTruthy();
  await fireEvent(screen.getByLabelText('Images 1').children[0] as never, 'error');
  expect(screen.queryByLabelText('Loading...')).toBeNull();
  expect(screen.getByText("This picture can't be shown")).toBeTruthy();
});
