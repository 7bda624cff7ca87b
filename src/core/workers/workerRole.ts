import { ROLE } from '@/constants/serverIds';
import type { Translate } from '@/localization/translationKey';

const names = { [ROLE.OWNER]: 'RANCH_OWNER', [ROLE.WORKER]: 'WORKER' } as const;

/** What somebody is on the ranch. The back end writes it in one language for all. */
export const getRoleName = (
  { roleId, roleName }: { roleId?: number | null; roleName?: string | null },
  t: Translate,
) => {
  const name = names[roleId as keyof typeof names];
  return name ? t(name) : (roleName?.trim() ?? '');
};
