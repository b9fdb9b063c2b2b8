import type { Badges } from '#communities/unread/badges.ts';
import { isNavigationDestinationEnabled, type NavigationDestinationKey } from '#core/config/releaseGates.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { service } from '../kernel/service.ts';
import type { ViewName } from './views.ts';

interface NavigationAvailability {
  readonly hasRadioWorkspace: boolean;
  readonly hasPodcastWorkspace: boolean;
}

interface Entry {
  readonly key: NavigationDestinationKey;
  readonly icon: IconName;
  readonly section: 'primary' | 'utility';
  /** Where it is the current one. */
  readonly views: readonly ViewName[];
  /** Always available without it. */
  isAvailable?(availability: NavigationAvailability): boolean;
  /** A count, or a word for what goes on there. Zero shows nothing. */
  badge?(badges: Badges): number | 'live';
}

/** A place that is offered everywhere in the window. */
export interface NavigationDestination extends Entry {
  readonly label: string;
  readonly ariaLabel: string;
  readonly unavailableReason: string | undefined;
}

/** Provided by the clips: whether this environment has them. */
export const clipsAvailable = service('clipsAvailable', () => false);

const registry: readonly Entry[] = [
  { key: 'feed', icon: 'home', section: 'primary', views: ['mentionFeed'] },
  { key: 'dm', icon: 'inbox', section: 'primary', views: ['directMessages'], badge: badges => badges.dmUnread },
  {
    key: 'communities',
    icon: 'users',
    section: 'primary',
    views: ['communityHub', 'community', 'communityHome'],
    badge: badges => badges.communityUnread,
  },
  { key: 'discover', icon: 'compass', section: 'primary', views: ['discovery'] },
  {
    key: 'radio',
    icon: 'volume',
    section: 'primary',
    views: ['radioCommunity'],
    isAvailable: ({ hasRadioWorkspace }) => hasRadioWorkspace,
    badge: ({ radioLive }) => radioLive && 'live',
  },
  {
    key: 'podcasts',
    icon: 'headphones',
    section: 'primary',
    views: ['podcastCommunity'],
    isAvailable: ({ hasPodcastWorkspace }) => hasPodcastWorkspace,
  },
  { key: 'live', icon: 'live', section: 'primary', views: ['live'], badge: badges => badges.liveActive },
  { key: 'clips', icon: 'play', section: 'primary', views: ['clips'] },
  { key: 'events', icon: 'calendar', section: 'utility', views: ['events'], badge: badges => badges.eventUpcoming },
  { key: 'bookmarks', icon: 'bookmark', section: 'utility', views: ['savedMessages'] },
  { key: 'settings', icon: 'settings', section: 'utility', views: [] },
  { key: 'helpSupport', icon: 'support', section: 'utility', views: [] },
];

/** What this release has, in the words of the person's language. */
export function listNavigationDestinations(
  t: Translator<'navigation'>,
  isThere: (key: NavigationDestinationKey) => boolean,
): NavigationDestination[] {
  return registry
    .filter(({ key }) => isNavigationDestinationEnabled(key) && isThere(key))
    .map(entry => ({
      ...entry,
      label: t(`nav.${entry.key}.label`),
      ariaLabel: t(`nav.${entry.key}.aria`),
      unavailableReason:
        entry.key === 'radio' || entry.key === 'podcasts' ? t(`nav.${entry.key}.unavailable`) : undefined,
    }));
}

/** Null for views that no destination leads to. */
export function destinationForView(view: ViewName): NavigationDestinationKey | null {
  const key = registry.find(({ views }) => views.includes(view))?.key;
  return key && isNavigationDestinationEnabled(key) ? key : null;
}
