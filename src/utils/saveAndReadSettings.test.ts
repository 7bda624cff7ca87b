import { hardware, newHardware } from '../../tests/helpers/simulatedPhoneHardware';
import { asyncStorage_GetKey, asyncStorage_SaveKey } from './saveAndReadSettings';

beforeEach(() => hardware.replace(newHardware()));

it('stores values, and throws no error when the stored text is damaged', async () => {
  const log = jest.spyOn(console, 'log').mockImplementation();
  const versions = { latestVersion: '2.0', currentVersion: '1.0' };
  await asyncStorage_SaveKey('updatedVersion', versions);
  expect(await asyncStorage_GetKey('updatedVersion')).toEqual(versions);
  expect(await asyncStorage_GetKey('never')).toBeNull();
  expect(log).not.toHaveBeenCalled();

  hardware.current.files.set('damaged', '{');
  expect(await asyncStorage_GetKey('damaged')).toBeUndefined();
  expect(log).toHaveBeenCalledWith(expect.stringMatching(/^Error retrieving data/));
});
