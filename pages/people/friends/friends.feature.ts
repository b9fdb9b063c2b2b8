import { memberActions } from '#communities/menus/menuServices.ts';
import { sidebarPieces } from '#shell/frame/framePlaces.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { ready } from '#shell/kernel/Lazy.tsx';
import { add } from '#shell/kernel/slot.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { palettePersonActions } from '#shell/surfaces/paletteSources.ts';
import { FriendsButton } from './FriendsButton.tsx';
import { listFavoriteAction } from './listFavoriteAction.ts';
import { renewSuggestions } from './renewSuggestions.ts';
import { followFriendNotifications } from './routeFriendNotification.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** Opened at the requests or the suggestions, these are what the person came for. */
    friends: {
      readonly tab?: 'pending' | 'suggestions';
      /** For whoever comes to look for somebody, with what is known of the name. */
      readonly query?: string;
      /** For whoever comes to write: choosing somebody opens the conversation with them. */
      readonly isToWrite?: boolean;
    };
  }
}

export const feature: Feature = {
  name: 'friends',
  shows: [
    view('friends', {
      load: async () => (await import('./FriendsView.tsx')).FriendsView,
      route: ['/friends', 'tab', 'query'],
    }),
  ],
  adds: [
    add(memberActions, 8, listFavoriteAction),
    add(sidebarPieces, 5, { name: 'friends', load: ready(FriendsButton) }),
    add(palettePersonActions, 10, {
      name: 'friends',
      load: async () => (await import('./parts/PalettePersonActions.tsx')).PalettePersonActions,
    }),
    followLink('friends', ({ navigation }) => navigation.open('friends')),
  ],
  keeps: [renewSuggestions],
  start: followFriendNotifications,
};
