import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { openRoute } from '../navigation';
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

test('a picture does not cover a screen that a notification opens', async () => {
  const pictures = [{ id: 1, url: 'https://ranch/cow.jpg' }] as never;
  await renderScreen(() => <AnimalPictureThumbnails pictures={pictures} />, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } } as never],
  });
  const closeButton = () => screen.queryByLabelText('Close', { includeHiddenElements: true });
  await fireEvent.press(screen.getByLabelText('Images 1'));
  await waitFor(() => expect(closeButton()).toBeTruthy());
  await act(() => openRoute('ContactUs'));
  await waitFor(() => expect(closeButton()).toBeNull());
});

test('a picture that was closed by a lost connection stays closed when the connection returns', async () => {
  const setOnline = (data: boolean) => ({ type: 'NETWORK_SUCCESS', payload: { data } }) as never;
  const pictures = [{ id: 1, url: 'https://ranch/cow.jpg' }] as never;
  await renderScreen(() => <AnimalPictureThumbnails pictures={pictures} />, {
    actions: [setOnline(true)],
  });
  await fireEvent.press(screen.getByLabelText('Images 1'));
  await screen.findByLabelText('Close');
  await act(() => store.dispatch(setOnline(false)));
  expect(screen.queryByLabelText('Close')).toBeNull();
  // The test double of the overlay opens again only after a timer.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  await act(() => store.dispatch(setOnline(true)));
  expect(screen.getByLabelText('Images 1')).toBeTruthy();
  expect(screen.queryByLabelText('Close')).toBeNull();
});
