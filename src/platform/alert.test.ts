import { alert } from './alert.native';

const mockPhone = {
  isInForeground: true,
  alert: { title: '', press() {} },
  reportState: new Set<(state: string) => void>(),
};

jest.mock('react-native', () => ({
  Platform: { OS: 'android' },
  AppState: {
    currentState: 'active',
    addEventListener(_: string, listener: (state: string) => void) {
      mockPhone.reportState.add(listener);
      return { remove: () => mockPhone.reportState.delete(listener) };
    },
  },
  Alert: {
    alert(title: string, _: string, [button]: { onPress(): void }[]) {
      if (mockPhone.isInForeground && button) mockPhone.alert = { title, press: button.onPress };
    },
  },
}));

test('Android shows each alert, although the user has left the app when the first one was to appear', async () => {
  const ok = [{ text: 'OK' }];
  // The app does not know yet that the user has left it.
  mockPhone.isInForeground = false;
  alert('Update', '', ok);
  alert('Session expired', '', ok);
  await new Promise(setImmediate);
  expect(mockPhone.alert.title).toBe('');

  mockPhone.isInForeground = true;
  for (const report of mockPhone.reportState) report('active');
  expect(mockPhone.alert.title).toBe('Update');
  mockPhone.alert.press();
  await new Promise(setImmediate);
  expect(mockPhone.alert.title).toBe('Session expired');
  mockPhone.alert.press();
  expect(mockPhone.reportState.size).toBe(0);
});
