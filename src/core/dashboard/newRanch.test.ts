import { SECOND_RANCH_SIGN_UP } from '../../../backend/apiClientForTests';
import { type Backend, startBackend } from '../../../backend/server';
import { startPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

const DAY = 24 * 60 * 60 * 1000;

test('the dashboard of a new ranch shows what its first animals need', async () => {
  const phone = await startPhone(backend.apiUrl);
  const { dispatch, getState } = phone.store;
  await dispatch(phone.signup(SECOND_RANCH_SIGN_UP));
  await sync(phone);
  const animal = { EID: '', STATUS: 1, BREED: 1 };
  const expected = new Date(Date.now() + 80 * DAY);
  await dispatch(
    phone.addAnimal({
      ...animal,
      VISUAL_ID: 'COW',
      TYPE: 2,
      BREEDING_STATUS: 3,
      EXPECTED_CALVING_DATE: expected,
    }),
  );
  const birth = new Date(Date.now() - 100 * DAY);
  await dispatch(
    phone.addAnimal({ ...animal, VISUAL_ID: 'CALF', TYPE: 3, SEX: 1, BIRTH_DATE: birth }),
  );

  await sync(phone);
  await dispatch(phone.reloadDashboardFromDatabase());
  const { activityAlerts, activityTracker, calvingCows } = getState().animal;
  expect(activityAlerts.map((alert) => [alert.visualId, alert.taskTypeDesc])).toEqual([
    ['CALF', 8],
    ['CALF', 9],
  ]);
  expect(activityTracker.filter(({ count }) => count > 0).map(({ name }) => name)).toEqual([
    'WEANING_DESCRIPTION',
    'CASTRATION_DESCRIPTION',
  ]);
  expect(calvingCows.map(({ visualId }) => visualId)).toEqual(['COW']);
});
