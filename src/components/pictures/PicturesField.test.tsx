import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { PickedPicture } from '@/platform/picturePicker';
import { picturePicker } from '../../../tests/doubles/picturePicker';
import { PicturesField } from './PicturesField';
import { useFormPictures } from './useFormPictures';

const Form = () => <PicturesField pictures={useFormPictures()} />;

test('while a phone is preparing pictures, its picker can not be opened again', async () => {
  const { promise, resolve } = Promise.withResolvers<PickedPicture[]>();
  jest.spyOn(picturePicker, 'pick').mockReturnValue(promise);
  await render(<Form />);
  const button = screen.getByRole('button', { name: 'Image Upload' });
  await fireEvent.press(button);
  await fireEvent.press(screen.getByText('Library'));
  await waitFor(() => expect(button).toBeDisabled());
  await act(async () => resolve([{ path: 'file:///cow.jpg', mime: 'image/jpeg' }]));
  expect(screen.getByLabelText('Delete Picture')).toBeTruthy();
  expect(button).toBeEnabled();
});
