import type { TeamRole } from '../owner/teamRoles.ts';

/** Who speaks for a business below its products. */
export const answeringRoles: readonly TeamRole[] = [
  'organization_owner',
  'business_admin',
  'content_manager',
  'support_contact',
];
