import { isNavigationDestinationEnabled } from '#core/config/releaseGates.ts';
import type { Shell } from '../kernel/shell.ts';
import type { PlaceLink } from '../links/deepLink.ts';
import { watchAddress } from './address.ts';
import { openDeepLink } from './followLink.ts';
import { hasSomebodyElseLeft, isReturning, recallPlace, rememberPlace } from './lastPlace.ts';
import {
  createCommunityDialog,
  type FirstAction,
  firstAction,
  type SafeLocation,
  startBehavior,
} from './navigationServices.ts';
import type { Destination, ViewName } from './places.ts';

const startViews = { feed: 'mentionFeed', messages: 'directMessages', communities: 'communityHub' } as const;

const locations: Partial<Record<ViewName, SafeLocation>> = {
  mentionFeed: 'feed',
  directMessages: 'messages',
  communityHub: 'communities',
  community: 'communities',
};

/** Opens what the person wants to begin with, unless they set out for somewhere else meanwhile. */
export async function openStartDestination(shell: Shell): Promise<boolean> {
  /** Has to be looked up. Until then people are where they find it themselves. */
  let link: PlaceLink | undefined;
  const hasArrived = await shell.navigation.prepare(async way => {
    const chosen = shell.use(firstAction).take();
    if (chosen) {
      way.open(firstLaunchActionDestination(chosen));
      const dialog = chosen === 'create-community' && shell.use(createCommunityDialog);
      if (dialog) shell.dialogs.open(dialog, {});
      return;
    }
    const { startupDestination, lastSafeLocation: left } = await shell.use(startBehavior).read();
    const lastSafeLocation = hasSomebodyElseLeft(shell) ? null : left;
    const isLast = startupDestination === 'last';
    const last = isLast && lastSafeLocation && recallPlace(shell, lastSafeLocation);
    const usual = startViews[isLast ? (lastSafeLocation ?? 'feed') : startupDestination];
    if (!last) way.open(usual);
    else if (!('type' in last)) way.open(last);
    else if (way.open(usual)) link = last;
  });
  return link ? openDeepLink(shell, link) : hasArrived;
}

/** Where people first look for communities, and where others found one. */
function firstLaunchActionDestination(action: FirstAction): Destination {
  if (action === 'add-friend') return { view: 'friends', tab: 'suggestions' };
  if (action === 'create-community') return 'communityHub';
  if (action === 'communities' && isNavigationDestinationEnabled('discover')) return 'discovery';
  return startViews[action];
}

/** Keeps in mind where the person would begin next time. Answers the function that ends it. */
export function followSafeLocation(shell: Shell): () => void {
  let last: SafeLocation | undefined;
  return watchAddress(shell, () => {
    const location = locations[shell.navigation.getSnapshot().view];
    if (!location || shell.use(isReturning).getSnapshot()) return;
    rememberPlace(shell, location);
    if (location !== last) shell.use(startBehavior).rememberSafeLocation(location);
    last = location;
  });
}
