import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { CancelledByUserError, RequestError } from '@/services/http/responseEnvelopeAndErrors';
import { store } from '@/store/store';
import { useActionRunner } from './useActionRunner';

test.each<[string, Error, object | null]>([
  [
    'shows a general message for an error without one',
    new RequestError(''),
    { kind: 'error', text: 'Something went wrong' },
  ],
  ['shows nothing if the user has cancelled', new CancelledByUserError(), null],
])('%s', async (_, failure, expectedToast) => {
  jest.spyOn(console, 'log').mockImplementation();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  const { result } = await renderHook(useActionRunner, { wrapper });
  await act(() => result.current.attempt('sign in', () => Promise.reject(failure)));
  expect(result.current.toast?.props ?? null).toEqual(
    expectedToast && expect.objectContaining(expectedToast),
  );
});
