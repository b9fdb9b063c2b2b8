import type { Feature } from '#shell/kernel/feature.ts';
import { followLink } from '#shell/navigation/followLink.ts';
import { view } from '#shell/navigation/view.ts';
import { dmUnread } from './unread/dmUnread.ts';

declare module '#shell/navigation/places.ts' {
  interface Places {
    /** With a person instead of a conversation, theirs is found or begun. */
    directMessages: { readonly conversationId?: string; readonly groupId?: string; readonly userId?: string };
  }
}

export const feature: Feature = {
  name: 'directMessages',
  shows: [
    view('directMessages', {
      route: ['/messages', 'conversationId', 'groupId', 'userId'],
      entry: { key: 'dm', order: 20, icon: 'inbox', section: 'primary', badge: ({ use }) => use(dmUnread) },
    }),
  ],
  adds: [
    followLink('directMessage', ({ navigation }, { conversationId }) =>
      navigation.open({ view: 'directMessages', conversationId }),
    ),
  ],
};
