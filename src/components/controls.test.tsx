import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { Button } from './Button';
import { TextArea, TextField } from './fields/TextField';
import { ConfirmSheet } from './sheets/ConfirmSheet';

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

describe('a question', () => {
  const ask = async (props: { staysOpen?: boolean } = {}) => {
    const told: string[] = [];
    await render(
      <ConfirmSheet
        open
        onClose={() => told.push('closed')}
        title="Sign Out"
        confirmLabel="Confirm"
        cancelLabel="Cancel"
        onConfirm={() => told.push('confirmed')}
        {...props}
      />,
    );
    const confirm = screen.getByRole('button', { name: 'Confirm' });
    return { told, confirm };
  };

  it('closes first, and acts once when it has gone', async () => {
    const { told, confirm } = await ask();
    await fireEvent.press(confirm);
    await fireEvent.press(confirm);
    await act(() => jest.advanceTimersByTime(149));
    expect(told).toEqual(['closed']);

    await act(() => jest.advanceTimersByTime(1));
    expect(told).toEqual(['closed', 'confirmed']);
  });

  it('acts at once where it stays open', async () => {
    const { told, confirm } = await ask({ staysOpen: true });
    await fireEvent.press(confirm);
    expect(told).toEqual(['confirmed']);
  });

  it('does not reach an owner that has gone', async () => {
    const { told, confirm } = await ask();
    await fireEvent.press(confirm);
    await screen.unmount();
    jest.runAllTimers();
    expect(told).toEqual(['closed']);
  });
});
