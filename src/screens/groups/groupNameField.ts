import type { FieldDefinition } from '@/components/fields/FormFields';
import { required } from '@/components/fields/validators';
import type { CattleGroup } from '@/store/recordTypes';
import { isSameName } from '@/utils/texts';

/**
 * Returns the form field for the name of a cattle group, which must be unique. `group` is the group
 * that is being renamed; omit it for a new group.
 */
export const createGroupNameField = (
  groups: CattleGroup[],
  wasSent: (name: string) => boolean,
  group?: Pick<CattleGroup, 'sv_id'>,
) =>
  ({
    name: 'GROUP',
    label: 'GROUP_NAME',
    placeholder: 'GROUP_PLACEHOLDER',
    maxLength: 50,
    checks: [
      required,
      (name) =>
        !wasSent(name) &&
        groups.some((other) => other.sv_id !== group?.sv_id && isSameName(other.name ?? '', name))
          ? 'GROUP_ALREADY_EXISTS'
          : undefined,
    ],
  }) satisfies FieldDefinition<{ GROUP: string }>;
