import { failure } from '#core/values/serviceResult.ts';

const messages = {
  ROLE_HIERARCHY_DENIED: 'You cannot manage an equal or higher role.',
  OWNER_ROLE_TRANSFER_REQUIRED: 'Use ownership transfer to change the Owner role.',
  ROLE_ASSIGNMENT_INVALID: 'That member or role is no longer available.',
  PERMISSION_DENIED: 'You do not have permission to assign this role.',
  SELF_ROLE_CHANGE_FORBIDDEN: 'You cannot change your own roles.',
  MEMBER_UNAVAILABLE: 'This member left, was banned, or is no longer available.',
  PERMISSION_DELEGATION_DENIED: 'You cannot grant a permission you do not have.',
  ROLE_ASSIGNMENT_FAILED: "Corvela could not update this member's role.",
};
type RoleAssignmentCode = keyof typeof messages;

export const refuseAssignment = (code: RoleAssignmentCode) => failure(code, messages[code]);
