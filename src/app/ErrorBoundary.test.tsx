import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { recordedErrors } from '../../tests/doubles/crashReports';
import { ErrorBoundary } from './ErrorBoundary';

const error = new Error('No such animal');
let isBroken = true;

function Animal() {
  if (isBroken) throw error;
  return <Text>A-104</Text>;
}

test('an error while rendering is reported once, and a button leads back to the dashboard', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const leave = jest.fn(() => {
    isBroken = false;
  });
  await render(
    <ErrorBoundary onLeave={leave}>
      <Animal />
    </ErrorBoundary>,
  );
  expect(recordedErrors).toEqual([error]);

  await fireEvent.press(screen.getByRole('button', { name: 'Back to Dashboard' }));
  expect(leave).toHaveBeenCalledTimes(1);
  expect(screen.getByText('A-104')).toBeTruthy();
});
