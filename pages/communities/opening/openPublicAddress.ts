import type { Shell } from '#shell/kernel/shell.ts';
import { placeBehind } from '#shell/navigation/placeBehind.ts';
import type { Place } from '#shell/navigation/places.ts';
import type { PublicAddressNames, PublicAddressResolution } from '../addresses/publicAddress.ts';
import { publicAddressService } from '../addresses/publicAddressService.ts';
import { communityStore } from '../joined/communityStore.ts';
import { ownJoinRequests } from '../requests/ownJoinRequests.ts';
import { resolveCommunityLanding } from '../rules/communityLanding.ts';
import { findCommunity } from './findCommunity.ts';
import { openCommunity, selectCommunity } from './openCommunity.ts';

const loadDialog = async () => (await import('../membership/PublicAddressLanding.tsx')).PublicAddressLanding;

/** Opens a community, or one of its events, by the address that people share. Answers whether it was shown. */
export async function openPublicAddress(shell: Shell, address: PublicAddressNames): Promise<boolean> {
  const { communitySlug, eventSlug } = address;
  const known = shell
    .use(communityStore)
    .getSnapshot()
    .find(({ publicSlug }) => publicSlug === communitySlug);
  if (known && !eventSlug) return openCommunity(shell, known.id);

  const link = { type: 'publicAddress', communitySlug, ...(eventSlug && { eventSlug }) } as const;
  const returnTo = placeBehind(shell);
  const unreachable: Place = { view: 'notFound', unreachable: link, returnTo };
  let isGreeted = false;
  const hasArrived = await shell.navigation.prepare(async way => {
    const target = await publicAddressService.resolve(address);
    const event = target.status === 'found' && (await findEvent(shell, target));
    if (!way.isCurrent()) return;
    if (target.status !== 'found') way.open(target.status === 'unknown' ? 'notFound' : unreachable);
    else if (event) way.open(event);
    else if (target.relation !== 'member') {
      if (returnTo !== shell.navigation.getSnapshot()) way.open(returnTo);
      isGreeted = greet(shell, target);
    } else {
      const { community } = await findCommunity(shell, target.communityId);
      if (!community) way.open(unreachable);
      else way.open(resolveCommunityLanding(community).view, () => selectCommunity(shell, community));
    }
  });
  return isGreeted || (hasArrived && shell.navigation.getSnapshot().view !== 'notFound');
}

/** Whoever may see an event needn't be in its community. */
async function findEvent(
  { features }: Shell,
  { eventId, relation }: PublicAddressResolution,
): Promise<Place | undefined> {
  if (!eventId || !features.screenOf('events')) return undefined;
  const { eventService } = await import('../events/eventService.ts');
  const isVisible = relation === 'member' || (await eventService.getEvent(eventId)).ok;
  return isVisible ? { view: 'events', eventId } : undefined;
}

/** People who aren't in the community may join it or ask to, once. */
function greet({ dialogs, use }: Shell, target: PublicAddressResolution): boolean {
  if (target.relation === 'pending-request') use(ownJoinRequests).add(target.communityId);
  dialogs.open(loadDialog, { target });
  return true;
}
