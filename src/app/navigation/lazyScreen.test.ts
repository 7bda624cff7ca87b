import { hardware, newHardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { lazyScreen, prefetchScreens, ScreenLoadError } from './lazyScreen';

const Screen = () => null;

test('loads a screen after the connection returns, and rejects if its file is missing', async () => {
  hardware.replace({ ...newHardware(), connected: false });
  const attempts = jest.fn();
  lazyScreen(async () => {
    attempts(hardware.current.connected);
    if (!hardware.current.connected) throw new Error('No connection');
    return Screen;
  });
  lazyScreen(async () => {
    throw new Error('No such file');
  });
  const result = prefetchScreens();
  await new Promise(setImmediate);
  hardware.setConnected(true);
  expect(await result).toMatchObject([{ value: Screen }, { reason: expect.any(ScreenLoadError) }]);
  expect(attempts.mock.calls).toEqual([[false], [true]]);
});
