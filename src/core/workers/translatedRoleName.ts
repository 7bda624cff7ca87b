import { ROLE } from '@/constants/userRoleIds';
import type { Translate } from '@/localization/translationKey';

const translationKeys = { [ROLE.OWNER]: 'RANCH_OWNER', [ROLE.WORKER]: 'WORKER' } as const;

/**
 * Returns the user's role in the language of the app. The server's `roleName` is not translated.
 */
export const getTranslatedRoleName = (
  { roleId, roleName }: { roleId?: number | null; roleName?: string | null },
  t: Translate,
) => {
  const key = translationKeys[roleId as keyof typeof translationKeys];
  return key ? t(key) : (roleName?.trim() ?? '');
};
