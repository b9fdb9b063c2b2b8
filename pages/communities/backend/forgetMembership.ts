import type { CommunityBackend } from './communityBackend.ts';

/** Whoever changes who belongs to a community, or what somebody holds there, drops what was read of it before. */
export function forgetMembership({ requests }: CommunityBackend, communityId: string): void {
  requests.invalidatePrefix(`community-members:${communityId}`);
  requests.invalidatePrefix(`community-roles:${communityId}`);
}
