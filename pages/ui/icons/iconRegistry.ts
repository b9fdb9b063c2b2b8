import type { IconName } from './drawings.ts';

/** The icons of each surface, so that one meaning keeps one icon everywhere. */
export const iconRegistry = {
  chatHeader: {
    search: 'search',
    members: 'users',
    more: 'more',
    pinned: 'pin',
    notifications: 'bell',
    inbox: 'inbox',
  },
  memberSidebar: { expand: 'chevronRight', collapse: 'chevronDown', search: 'search' },
  messageComposer: {
    close: 'close',
    attach: 'paperclip',
    poll: 'chartBar',
    emoji: 'smile',
    sticker: 'sticker',
    send: 'send',
    image: 'image',
    command: 'code',
  },
  overlays: { close: 'close', back: 'chevronLeft', search: 'search' },
  voice: { mute: 'microphone', muted: 'micOff', deafen: 'headphones', deafened: 'speakerOff', leave: 'phoneOff' },
} as const satisfies Record<string, Record<string, IconName>>;
