import type { ServiceBackend } from '#core/backend/serviceBackend.ts';

/** Whoever changes who belongs to a community, or what somebody holds there, drops what was read of it before. */
export function forgetMembership({ requests }: ServiceBackend, communityId: string): void {
  requests.invalidatePrefix(`community-members:${communityId}`);
}
