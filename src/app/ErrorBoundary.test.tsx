import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { recorded } from '../../tests/doubles/crashReports';
import { ErrorBoundary } from './ErrorBoundary';

const failure = new Error('No such animal');
let broken = true;

function Animal() {
  if (broken) throw failure;
  return <Text>A-104</Text>;
}

test('a screen that cannot be drawn is reported once and has a way back', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const leave = jest.fn(() => {
    broken = false;
  });
  await render(
    <ErrorBoundary onLeave={leave}>
      <Animal />
    </ErrorBoundary>,
  );
  expect(recorded).toEqual([failure]);

  await fireEvent.press(screen.getByRole('button', { name: 'Back to Dashboard' }));
  expect(leave).toHaveBeenCalledTimes(1);
  expect(screen.getByText('A-104')).toBeTruthy();
});
