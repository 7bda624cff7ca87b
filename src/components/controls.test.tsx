import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessibilityInfo } from 'react-native';
import { Button } from './Button';
import { TextArea, TextField } from './fields/TextField';
import { ConfirmSheet } from './sheets/ConfirmSheet';
import { MessageSheet } from './sheets/MessageSheet';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('starts a save once, however often the button is tapped until it has ended', async () => {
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

it('reports blanks as nothing in a line, and as they are in notes', async () => {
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

it('tells a screen reader what is wrong as soon as it is wrong', async () => {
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

const told: string[] = [];

function Asked({ staysOpen }: { staysOpen?: boolean }) {
  const [open, setOpen] = useState(true);
  const [next, setNext] = useState(false);
  return (
    <>
      <ConfirmSheet
        open={open}
        onClose={() => {
          told.push('closed');
          setOpen(false);
        }}
        title="Sign Out"
        confirmLabel="Confirm"
        cancelLabel="Cancel"
        onConfirm={() => told.push('confirmed')}
        staysOpen={staysOpen}
      />
      <Button label="Next" onPress={() => setNext(true)} />
      <MessageSheet open={next} onClose={() => setNext(false)} text="Signed out" button="OK" />
    </>
  );
}
describe('a question', () => {
  beforeEach(() => void told.splice(0));
  const confirm = () => screen.getByRole('button', { name: 'Confirm' });
  /** Each step of a sheet's way out begins with what the one before has changed. */
  const pass = async (milliseconds: number) => {
    for (let at = 0; at < milliseconds; at += 10) await act(() => jest.advanceTimersByTime(10));
  };

  it('closes first, and acts once when it has gone', async () => {
    await render(<Asked />);
    const button = confirm();
    await fireEvent.press(button);
    await fireEvent.press(button);
    expect(told).toEqual(['closed']);

    await pass(500);
    expect(told).toEqual(['closed', 'confirmed']);
  });

  it('acts at once where it stays open', async () => {
    await render(<Asked staysOpen />);
    await fireEvent.press(confirm());
    expect(told).toEqual(['confirmed']);
  });

  it('does not reach an owner that has gone', async () => {
    await render(<Asked />);
    await fireEvent.press(confirm());
    await screen.unmount();
    jest.runAllTimers();
    expect(told).toEqual(['closed']);
  });

  it('is gone before the next sheet comes, which a phone would not show', async () => {
    await render(<Asked />);
    await fireEvent.press(screen.getByText('Next', { includeHiddenElements: true }));
    await pass(500);
    expect(screen.queryByText('Signed out')).toBeNull();

    await fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));
    await pass(500);
    expect(screen.getByText('Signed out')).toBeTruthy();
  });
});
