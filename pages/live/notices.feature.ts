import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    live: { readonly actor: string; readonly stream: string };
  }
}

export const feature: Feature = {
  name: 'liveNotices',
  adds: [
    noticeKind('live', {
      begins: ['live-started:'],
      read: ({ title: actor, preview: stream }) => ({ actor, stream }),
      mark: () => ({ preferenceCategory: 'followed_user_live' }),
      say: ({ actor, stream }, t) => ({ title: actor, preview: t('desktop.liveNow.body'), context: stream }),
    }),
  ],
};
