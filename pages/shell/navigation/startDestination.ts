import { isNavigationDestinationEnabled } from '#core/config/releaseGates.ts';
import type { Shell } from '../kernel/shell.ts';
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
export function openStartDestination(shell: Shell): Promise<boolean> {
  return shell.navigation.prepare(async way => {
    const chosen = shell.use(firstAction).take();
    if (chosen) {
      way.open(findFirstPlace(chosen));
      const dialog = chosen === 'create-community' && shell.use(createCommunityDialog);
      if (dialog) shell.dialogs.open(dialog, {});
      return;
    }
    const { startupDestination, lastSafeLocation } = await shell.use(startBehavior).read();
    way.open(startViews[startupDestination === 'last' ? (lastSafeLocation ?? 'feed') : startupDestination]);
  });
}

/** Where people first look for communities, and where others found one. */
function findFirstPlace(action: FirstAction): Destination {
  if (action === 'add-friend') return { view: 'friends', tab: 'suggestions' };
  if (action === 'create-community') return 'communityHub';
  if (action === 'communities' && isNavigationDestinationEnabled('discover')) return 'discovery';
  return startViews[action];
}

/** Keeps in mind where the person would begin next time. Answers the function that ends it. */
export function followSafeLocation({ navigation, use }: Shell): () => void {
  let last: SafeLocation | undefined;
  return navigation.subscribe(({ view }) => {
    const location = locations[view];
    if (!location || location === last) return;
    last = location;
    use(startBehavior).rememberSafeLocation(location);
  });
}
