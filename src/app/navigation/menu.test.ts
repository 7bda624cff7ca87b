import { account, isOpenTo, management } from './menu';

const reports = { claimType: 'Report', claimValue: 'List-Report,Show-Report' };

test.each([
  ['the owner', 1, [reports], []],
  ['an owner without the claim', 1, undefined, ['REPORTS']],
  ['a worker', 2, [], ['REPORTS', 'WORKERS', 'CONTACT_US', 'CONFIGURATION']],
  ['a worker with the claim', 2, [reports], ['WORKERS', 'CONTACT_US', 'CONFIGURATION']],
])('the menu hides what is not for %s', (_, roleId, claims, hidden) => {
  const entries = [...management, ...account];
  const open = entries.filter(isOpenTo({ userInfo: { roleId }, claims } as never));
  expect(entries.filter((entry) => !open.includes(entry)).map(({ title }) => title)).toEqual(
    hidden,
  );
});
