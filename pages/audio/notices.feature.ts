import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    radio: {
      readonly event: 'live' | 'starts_soon' | 'schedule_changed' | 'cancelled';
      readonly show: string;
      readonly startsAt: string;
    };
    podcast: { readonly episode: string };
  }
}

export const feature: Feature = {
  name: 'audioNotices',
  adds: [
    noticeKind('radio', {
      begins: [],
      icon: 'broadcast',
      say({ event, show, startsAt }, t, locale) {
        const time = dateTimeService.formatCompactDateTime(startsAt, { locale });
        return {
          title: t(`local.radio.${event}.title`),
          preview: t(`local.radio.${event}.preview`, { show, time }),
          context: t('local.radio.context'),
        };
      },
    }),
    noticeKind('podcast', {
      begins: ['podcast-release:'],
      icon: 'headphones',
      read: ({ title: episode }) => ({ episode }),
      mark: () => ({ preferenceCategory: 'podcast_release' }),
      say: ({ episode }, t) => ({ title: episode, preview: t('local.podcastRelease') }),
    }),
  ],
};
