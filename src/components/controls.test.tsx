import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessibilityInfo } from 'react-native';
import { advanceTimers } from '../../tests/helpers/advanceTimers';
import { Button } from './Button';
import { TextArea, TextField } from './fields/TextField';
import { BottomSheet } from './sheets/BottomSheet';
import { ConfirmSheet } from './sheets/ConfirmSheet';
import { MessageSheet } from './sheets/MessageSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('ignores further taps on a button until its promise has settled', async () => {
  const user = userEvent.setup();
  let finish = () => {};
  const save = jest.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  await render(<Button label="Save" onPress={save} />);
  const button = screen.getByRole('button', { name: 'Save' });

  await user.press(button);
  await user.press(button);
  expect(save).toHaveBeenCalledTimes(1);

  await act(async () => finish());
  await user.press(button);
  expect(save).toHaveBeenCalledTimes(2);
});

it.each([
  [
    'on a phone',
    [
      ['Open', { pageX: 100, timestamp: 1000 }],
      ['Delete', { pageX: 105, timestamp: 1200 }],
      ['Open', { pageX: 105, timestamp: 1250 }],
      ['Delete', { pageX: 200, timestamp: 1400 }],
    ],
    ['Open', 'Open', 'Delete'],
  ],
  [
    // Some browsers count only the clicks of a mouse.
    'by touch in a browser',
    [
      ['Open', { pageX: 100, timeStamp: 5000, pointerType: 'touch', detail: 1 }],
      ['Delete', { pageX: 105, timeStamp: 5200, pointerType: 'touch', detail: 1 }],
    ],
    ['Open'],
  ],
  [
    // The third click counts. Otherwise, a user who keeps clicking would never reach "Delete".
    'by mouse',
    [
      ['Open', { detail: 1 }],
      ['Delete', { detail: 2 }],
      ['Delete', { detail: 3 }],
    ],
    ['Open', 'Delete'],
  ],
])(
  'ignores only the second tap of a double tap on another control %s',
  async (_, taps, counted) => {
    const pressed: string[] = [];
    await render(
      <>
        <Button label="Open" onPress={() => pressed.push('Open')} />
        <Button label="Delete" onPress={() => pressed.push('Delete')} />
      </>,
    );
    for (const [name, nativeEvent] of taps as [string, object][])
      await fireEvent.press(screen.getByRole('button', { name }), { nativeEvent });
    expect(pressed).toEqual(counted);
  },
);

it('ignores the second tap on a button that the keyboard has moved to the tapped text field', async () => {
  const save = jest.fn();
  await render(
    <>
      <TextField label="Notes" value="" onChange={jest.fn()} />
      <Button label="Save" onPress={save} />
    </>,
  );
  const tap = (timestamp: number) => ({ nativeEvent: { pageX: 100, pageY: 450, timestamp } });
  await fireEvent.press(screen.getByLabelText('Notes'), tap(9000));
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }), tap(9200));
  expect(save).not.toHaveBeenCalled();
});

it('reports only spaces as an empty text in a one-line field, but unchanged in notes', async () => {
  const change = jest.fn();
  await render(
    <>
      <TextField label="Name" value="" onChange={change} />
      <TextArea label="Notes" value="" onChange={change} />
    </>,
  );
  await fireEvent.changeText(screen.getByLabelText('Name'), '   ');
  await fireEvent.changeText(screen.getByLabelText('Name'), ' a');
  await fireEvent.changeText(screen.getByLabelText('Notes'), '   ');
  expect(change.mock.calls).toEqual([[''], [' a'], ['   ']]);
});

it('announces a new error of a field to screen readers', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const field = (error?: string) => (
    <TextField label="Weight" value="" onChange={() => undefined} error={error} />
  );
  await render(field());
  expect(announce).not.toHaveBeenCalled();

  await screen.rerender(field('Weight is required'));
  expect(announce).toHaveBeenCalledWith('Weight is required');
  expect(screen.getByRole('alert')).toHaveTextContent('Weight is required');
});

it('asks before the close button discards input, but not again after the sheet was saved', async () => {
  const sheet = (open: boolean) => (
    <BottomSheet open={open} onClose={() => undefined} title="Notes" testID="notes" unsaved>
      {null}
    </BottomSheet>
  );
  await render(sheet(true));
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(screen.getByText('You have unsaved data')).toBeTruthy();
  for (const open of [false, true]) {
    await screen.rerender(sheet(open));
    await advanceTimers(500);
  }
  expect(screen.getByTestId('notes')).toBeTruthy();
  expect(screen.queryByText('You have unsaved data')).toBeNull();
});

const events: string[] = [];

function SheetThenMessage({ staysOpen }: { staysOpen?: boolean }) {
  const [open, setOpen] = useState(true);
  const [next, setNext] = useState(false);
  return (
    <>
      <ConfirmSheet
        open={open}
        onClose={() => {
          events.push('closed');
          setOpen(false);
        }}
        title="Sign Out"
        confirmLabel="Confirm"
        cancelLabel="Cancel"
        onConfirm={() => events.push('confirmed')}
        staysOpen={staysOpen}
      />
      <Button label="Next" onPress={() => setNext(true)} />
      <MessageSheet open={next} onClose={() => setNext(false)} text="Signed out" button="OK" />
    </>
  );
}
describe('a confirmation sheet', () => {
  beforeEach(() => void events.splice(0));
  const confirm = () => screen.getByRole('button', { name: 'Confirm' });

  it('calls onConfirm once, after it has closed', async () => {
    await render(<SheetThenMessage />);
    const button = confirm();
    await fireEvent.press(button);
    await fireEvent.press(button);
    expect(events).toEqual(['closed']);

    await advanceTimers(500);
    expect(events).toEqual(['closed', 'confirmed']);
  });

  it('calls onConfirm immediately if it stays open', async () => {
    await render(<SheetThenMessage staysOpen />);
    await fireEvent.press(confirm());
    expect(events).toEqual(['confirmed']);
  });

  it('does not call onConfirm after its screen has been unmounted', async () => {
    await render(<SheetThenMessage />);
    await fireEvent.press(confirm());
    await screen.unmount();
    jest.runAllTimers();
    expect(events).toEqual(['closed']);
  });

  it('closes before the next sheet opens, because a phone shows only one at a time', async () => {
    await render(<SheetThenMessage />);
    await fireEvent.press(screen.getByText('Next', { includeHiddenElements: true }));
    await advanceTimers(500);
    expect(screen.queryByText('Signed out')).toBeNull();

    await fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));
    await advanceTimers(500);
    expect(screen.getByText('Signed out')).toBeTruthy();
  });
});
