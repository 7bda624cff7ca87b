import { hardware, newHardware } from '../../../tests/helpers/hardware';
import { lazyScreen, prefetchScreens, ScreenLoadError } from './lazyScreen';

const Screen = () => null;

test('a screen that a lost connection kept away comes with the next one; a broken one fails', async () => {
  hardware.use({ ...newHardware(), connected: false });
  const tried = jest.fn();
  lazyScreen(async () => {
    tried(hardware.current.connected);
    if (!hardware.current.connected) throw new Error('No connection');
    return Screen;
  });
  lazyScreen(async () => {
    throw new Error('No such file');
  });
  const rest = prefetchScreens();
  await new Promise(setImmediate);
  hardware.connect(true);
  expect(await rest).toMatchObject([{ value: Screen }, { reason: expect.any(ScreenLoadError) }]);
  expect(tried.mock.calls).toEqual([[false], [true]]);
});
