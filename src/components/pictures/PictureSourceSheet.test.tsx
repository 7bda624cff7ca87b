import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { picturePicker } from '../../../tests/doubles/picturePicker';
import { PictureSourceSheet } from './PictureSourceSheet';

const onChoose = jest.fn();

function Form() {
  const [open, setOpen] = useState(true);
  return <PictureSourceSheet open={open} onClose={() => setOpen(false)} onChoose={onChoose} />;
}

afterEach(() => {
  picturePicker.needsUserGesture = false;
  onChoose.mockClear();
});

test.each([
  ['a browser opens its file dialog during the press', true],
  ['a phone opens its photo library after the sheet has closed', false],
])('%s', async (_, needsPress) => {
  picturePicker.needsUserGesture = needsPress;
  await render(<Form />);
  let sheetWasOpen = false;
  onChoose.mockImplementation(() => {
    sheetWasOpen = screen.queryByText('Library') !== null;
  });
  await fireEvent.press(screen.getByText('Library'));
  await waitFor(() => expect(onChoose).toHaveBeenCalledWith('library'));
  expect(sheetWasOpen).toBe(needsPress);
});
