import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { setLoginData } from '@/core/session/startAndEndSession';
import { TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import type { User } from '@/database/tables/jsonColumnContents';
import { links } from '@/platform/incomingAndOutgoingLinks';
import { store } from '@/store/store';
import { findUnsentRecords } from '@/sync/pushUnsentRecords';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { useDeepLinks } from './useDeepLinks';

jest.mock('@/screens/navigation', () => ({ navigation: { reset: jest.fn() } }));

test('a user who signs out to open the link of an email keeps unsent records', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  hardware.setConnected(false);
  await database.open();
  await store.dispatch(setLoginData({ token: 'T', user: { id: 7 } as User }));
  await database.write((writer) => TaskManager.insertOnly(writer, [{ name: 'Fence' }]));
  const link = 'https://ranch.example/?from=mail&redirectTo=reset-password&token=T';
  jest.spyOn(links, 'onOpen').mockImplementation((open) => {
    open(link);
    return () => {};
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  await renderHook(useDeepLinks, { wrapper });
  await waitFor(() => expect(hardware.current.alerts).toHaveLength(1));
  await act(async () => hardware.current.alerts[0]?.press('Sign Out'));
  await waitFor(() => expect(store.getState().user.token).toBeUndefined());
  expect(await findUnsentRecords()).toHaveLength(1);
});
