import { act } from '@testing-library/react-native';

/**
 * Advances the fake timers in steps of 1 ms, because React has to render between the phases of opening
 * or closing a sheet.
 */
export async function advanceTimers(milliseconds: number) {
  for (let at = 0; at < milliseconds; at += 1) await act(() => jest.advanceTimersByTime(1));
}
