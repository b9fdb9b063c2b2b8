import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    /** Something was written in a channel that didn't call for the person. */
    channelNews: { readonly isAnnouncement: boolean };
  }
}

export const feature: Feature = {
  name: 'channelNotices',
  adds: [
    noticeKind('channelNews', {
      begins: ['announcement:', 'channel-message:'],
      read: ({ source_event_id: source }) => ({ isAnnouncement: source?.startsWith('announcement:') ?? false }),
      mark: ({ isAnnouncement }) => ({ preferenceCategory: isAnnouncement ? 'community_announcement' : 'message' }),
      // What was written speaks for itself.
      say: () => ({}),
      isFromSomebody: () => true,
    }),
  ],
};
