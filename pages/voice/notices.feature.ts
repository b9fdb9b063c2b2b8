import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    missedCall: {
      readonly isVideo: boolean;
      readonly about: string;
      readonly place: string;
      /** Of a call between two, which can be returned. */
      readonly conversationId?: string;
    };
  }
}

export const feature: Feature = {
  name: 'callNotices',
  adds: [
    noticeKind('missedCall', {
      begins: ['call:', 'group-call:'],
      icon: 'phone',
      read: ({
        title: about,
        preview,
        context_label: place,
        source_event_id: source,
        resource_id: conversationId,
      }) => ({
        isVideo: preview === 'Missed video call',
        about,
        place,
        ...(source?.startsWith('call:') && conversationId && { conversationId }),
      }),
      say: ({ isVideo, about, place }, t) => ({
        title: about,
        preview: t(isVideo ? 'local.missedCall.video' : 'local.missedCall.voice'),
        context: place,
      }),
    }),
  ],
};
