import type { WorkspaceMember } from '#core/people/workspaceMember.ts';

/** A membership with what the member's profile says. The profile's fields are null where there is none. */
export interface CommunityMemberRecord {
  id: string;
  communityId: string;
  userId: string;
  /** The main role. */
  roleId: string | null;
  roleIds: string[];
  joinedAt: string;
  displayName: string | null;
  username: string | null;
  avatarUrl: string | null;
  /** Null when the profile couldn't be read. */
  status: WorkspaceMember['status'] | null;
  /** The backend keeps from this viewer whether they are there. */
  isHidden?: boolean;
  statusText: string | null;
}
