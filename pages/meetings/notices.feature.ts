import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';

/** What became of somebody's request to come in. */
const results = ['admitted', 'denied', 'expired', 'cancelled'] as const;

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    meeting: { readonly event: 'requested' | (typeof results)[number]; readonly room: string };
  }
}

export const feature: Feature = {
  name: 'meetingNotices',
  adds: [
    noticeKind('meeting', {
      begins: ['meeting-waiting-'],
      read({ context_label: room, source_event_id: source }, word) {
        if (word === 'request') return { event: 'requested', room };
        const event = results.find(known => source?.toLowerCase().endsWith(`:${known}`));
        return event && { event, room };
      },
      say: ({ event, room }, t) => ({
        title: t(`local.meeting.waiting.${event}.title`),
        preview: t(`local.meeting.waiting.${event}.preview`),
        context: room && room !== 'Meeting' ? room : t('local.meeting.context'),
      }),
    }),
  ],
};
