import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { picturePicker } from '../../../tests/doubles/picturePicker';
import { PictureSourceSheet } from './PictureSourceSheet';

const chosen = jest.fn();

function Form() {
  const [open, setOpen] = useState(true);
  return <PictureSourceSheet open={open} onClose={() => setOpen(false)} onChoose={chosen} />;
}

afterEach(() => {
  picturePicker.needsUserGesture = false;
  chosen.mockClear();
});

test.each([
  ['a browser opens its file dialog within the press', true],
  ['a phone opens its library after the sheet has closed', false],
])('%s', async (_, needsPress) => {
  picturePicker.needsUserGesture = needsPress;
  await render(<Form />);
  let within = false;
  chosen.mockImplementation(() => {
    within = screen.queryByText('Library') !== null;
  });
  await fireEvent.press(screen.getByText('Library'));
  await waitFor(() => expect(chosen).toHaveBeenCalledWith('library'));
  expect(within).toBe(needsPress);
});
