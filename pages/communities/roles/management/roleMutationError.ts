import { failure } from '#core/values/serviceResult.ts';
import { reportedFailure } from '../../backend/reportedFailure.ts';

/** The first whose sign stands in the backend's message counts. */
const refusals = [
  [/ROLE_HIERARCHY_DENIED/, failure('ROLE_HIERARCHY_DENIED', 'You cannot manage an equal or higher role.')],
  [
    /PERMISSION_DELEGATION_DENIED/,
    failure('PERMISSION_DELEGATION_DENIED', 'You cannot grant a permission you do not have.'),
  ],
  [/ROLE_IN_USE/, failure('ROLE_IN_USE', 'Move members to another role before deleting this role.')],
  [
    /SYSTEM_ROLE_MUTATION_FORBIDDEN|OWNER_ROLE/,
    failure('SYSTEM_ROLE_MUTATION_FORBIDDEN', 'This protected system role cannot be changed that way.'),
  ],
] as const;

export const mapRoleMutationError = (error: { message: string } | null) =>
  refusals.find(([sign]) => sign.test(error?.message ?? ''))?.[1] ??
  reportedFailure('ROLE_MANAGEMENT_FAILED', 'Corvela could not save this role change.', error);
