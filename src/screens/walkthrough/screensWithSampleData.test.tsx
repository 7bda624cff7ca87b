/*
 * Checks that the dashboard's chart switch works and that the animal form cannot be edited or
 * saved. It looks for English text, so changed translations can break it.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { screensWithSampleData } from './screensWithSampleData';

test('the sample herd can be shown by type or by status, and the sample forms are disabled', async () => {
  await renderScreen(screensWithSampleData.dashboard);
  expect(screen.getByText('Cattle By Type')).toBeTruthy();
  await fireEvent.press(screen.getByRole('radio', { name: 'Status' }));
  expect(screen.getByText('Cattle By Status')).toBeTruthy();

  // The screen object follows the latest render, so the queries below see the form.
  await renderScreen(screensWithSampleData.addAnimal);
  expect(screen.getByText(/^Tap to add more information/)).toBeTruthy();
  expect(screen.getByLabelText('Electronic ID').props.editable).toBe(false);
  expect(screen.getByRole('button', { name: 'Save' })).toBeDisabled();
});
