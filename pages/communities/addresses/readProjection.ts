/*
 * Turns the loose projection of a resolved address into typed fields, dropping values of the wrong
 * type.
 */
import type { PublicAddressResolution } from './publicAddress.ts';

/** What people outside are shown of a community or an event. */
export function readProjection(projection: PublicAddressResolution['projection']) {
  const text = (member: string) => {
    const value = projection[member];
    return typeof value === 'string' ? value : undefined;
  };
  const isEvent = projection.kind === 'event';
  // An 'invite' in either member is enough, but public visibility is decided first: 'public' with
  // 'invite' gives 'public', 'private' with 'invite' gives 'invite'.
  const needsInvitation = [projection.privacyLabel, projection.joinAction].includes('invite');
  const { memberCount } = projection;
  return {
    isByRequest: projection.joinAction === 'request',
    access: projection.visibility === 'public' ? 'public' : needsInvitation ? 'invite' : 'private',
    name: text(isEvent ? 'title' : 'name') ?? '',
    iconUrl: text('iconUrl'),
    memberCount: typeof memberCount === 'number' ? memberCount : undefined,
    description: text('description'),
    communityName: isEvent ? text('communityName') : undefined,
  } as const;
}
