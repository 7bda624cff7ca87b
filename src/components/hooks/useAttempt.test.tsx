import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { Refusal } from '@/services/http/envelope';
import { store } from '@/store/store';
import { useAttempt } from './useAttempt';

test('who has said no to a question reads no empty message after it', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  const { result } = await renderHook(useAttempt, { wrapper });
  await act(() => result.current.attempt('sign in', () => Promise.reject(new Refusal(''))));
  expect(result.current.toast).toBeNull();
});
