import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { setLoginData } from '@/core/session/startAndEndSession';
import { TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import type { User } from '@/database/tables/jsonColumnContents';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { navigation } from '@/screens/navigation';
import { store } from '@/store/store';
import { findUnsentRecords } from '@/sync/pushUnsentRecords';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { useDeepLinks } from './useDeepLinks';

jest.mock('@/screens/navigation', () => ({ navigation: { reset: jest.fn() } }));

test('a user who taps links of emails signs out once for the last one, and keeps unsent records', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  hardware.setConnected(false);
  await database.open();
  await store.dispatch(setLoginData({ token: 'T', user: { id: 7 } as User }));
  await database.write((writer) => TaskManager.insertOnly(writer, [{ name: 'Fence' }]));
  const link = 'https://ranch.example/?from=mail&redirectTo=reset-password&token=';
  let tapLink = (_: string) => {};
  jest.spyOn(links, 'onOpen').mockImplementation((open) => {
    tapLink = open;
    return () => {};
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  await renderHook(useDeepLinks, { wrapper });
  for (const token of ['earlier', 'T']) await act(() => tapLink(`${link}${token}`));
  expect(hardware.current.alerts).toHaveLength(1);
  await act(async () => hardware.current.alerts[0]?.press('Sign Out'));
  await waitFor(() => expect(store.getState().user.token).toBeUndefined());
  expect(await findUnsentRecords()).toHaveLength(1);
  expect(jest.mocked(navigation.reset).mock.calls).toEqual([
    [{ routes: [{ name: 'ResetPassword', params: { token: 'T' } }] }],
  ]);
  // After the next sign-in, the app does not ask about this link again.
  await act(() => store.dispatch(setLoginData({ token: 'T', user: { id: 7 } as User })));
  expect(hardware.current.alerts).toHaveLength(1);
});
