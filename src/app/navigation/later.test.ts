import { hardware, newHardware } from '../../../tests/hardware';
import { fetchRest, later, NotFetched } from './later';

const Screen = () => null;

test('a screen that a lost connection kept away comes with the next one; a broken one fails', async () => {
  hardware.use({ ...newHardware(), connected: false });
  const tried = jest.fn();
  later(async () => {
    tried(hardware.current.connected);
    if (!hardware.current.connected) throw new Error('No connection');
    return Screen;
  });
  later(async () => {
    throw new Error('No such file');
  });
  const rest = fetchRest();
  await new Promise(setImmediate);
  hardware.connect(true);
  expect(await rest).toMatchObject([{ value: Screen }, { reason: expect.any(NotFetched) }]);
  expect(tried.mock.calls).toEqual([[false], [true]]);
});
