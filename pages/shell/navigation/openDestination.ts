import { communityStore } from '#communities/joined/communityStore.ts';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { isNavigationDestinationEnabled, type NavigationDestinationKey } from '#core/config/releaseGates.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { Shell } from '../kernel/shell.ts';
import { systemText } from '../notices/systemText.ts';
import { clipsAvailable } from './destinations.ts';
import type { PlainView } from './places.ts';

const views = {
  feed: 'mentionFeed',
  dm: 'directMessages',
  communities: 'communityHub',
  discover: 'discovery',
  live: 'live',
  clips: 'clips',
  events: 'events',
  bookmarks: 'savedMessages',
  helpSupport: 'support',
} as const satisfies Partial<Record<NavigationDestinationKey, PlainView>>;

/** A place whose feature is missing isn't offered. */
export function isDestinationThere({ use, features }: Shell, key: NavigationDestinationKey): boolean {
  if (key === 'settings') return true;
  if (key === 'clips' && !use(clipsAvailable)()) return false;
  const view = key === 'radio' ? 'radioCommunity' : key === 'podcasts' ? 'podcastCommunity' : views[key];
  return features.screenOf(view) !== undefined;
}

/** Opens what the navigation, the settings and the palette offer. */
export async function openDestination(shell: Shell, key: NavigationDestinationKey): Promise<void> {
  const isEnabled = isNavigationDestinationEnabled(key) && (key !== 'clips' || shell.use(clipsAvailable)());
  if (!isEnabled) {
    if (await shell.navigation.open('mentionFeed')) pushToast(systemText('system.unsupportedDestination'));
  } else if (key === 'settings') shell.overlays.openSettings();
  else if (key === 'radio' || key === 'podcasts') await openFirst(shell, key === 'radio' ? 'radio' : 'podcast');
  else await shell.navigation.open(views[key]);
}

/** Radio and podcasts have no overview. */
async function openFirst(shell: Shell, kind: 'radio' | 'podcast'): Promise<void> {
  const community = shell
    .use(communityStore)
    .getSnapshot()
    .find(one => one.kind === kind);
  if (community) await openCommunity(shell, community.id);
  else shell.overlays.closeTransientOverlays();
}
