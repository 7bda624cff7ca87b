import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { CancelledByUser, RequestError } from '@/services/http/responseEnvelope';
import { store } from '@/store/store';
import { useAttempt } from './useAttempt';

test.each<[string, Error, object | null]>([
  [
    'a refusal without words',
    new RequestError(''),
    { kind: 'error', text: 'Something went wrong' },
  ],
  ['what somebody has said no to', new CancelledByUser(), null],
])('%s', async (_, failure, told) => {
  jest.spyOn(console, 'log').mockImplementation();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  const { result } = await renderHook(useAttempt, { wrapper });
  await act(() => result.current.attempt('sign in', () => Promise.reject(failure)));
  expect(result.current.toast?.props ?? null).toEqual(told && expect.objectContaining(told));
});
