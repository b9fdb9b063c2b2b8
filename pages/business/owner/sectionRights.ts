import type { OwnerSection } from './ownerSections.ts';
import type { TeamRole } from './teamRoles.ts';

/** Undefined while nobody could say what the person is in the team. */
type KnownRole = TeamRole | undefined;

/** Without a known role the backend alone decides what they read. */
export const isSeenBy = ({ roles }: Pick<OwnerSection, 'roles'>, role: KnownRole): boolean =>
  !roles || role === undefined || roles.includes(role);

/** Without a known role the backend alone decides. */
export const isChangedBy = ({ roles, editors = roles }: OwnerSection, role: KnownRole): boolean =>
  !editors || role === undefined || editors.includes(role);
