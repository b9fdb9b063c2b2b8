import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';

const outcomes = ['accepted', 'denied'] as const;

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    /** Something that the person wrote was taken away from everybody else. */
    hiddenText: { readonly text: string; readonly place: string };
    /** What operators answered somebody who objected to a decision about them. */
    moderationAppeal: { readonly outcome: (typeof outcomes)[number] };
  }
}

function openCases({ overlays }: Shell): boolean {
  overlays.openSettings('Legal', 'legal-cases');
  return true;
}

export const feature: Feature = {
  name: 'accountNotices',
  adds: [
    noticeKind('hiddenText', {
      begins: ['moderation-hidden:'],
      read: ({ title: place, preview: text }) => ({ text, place }),
      say: ({ text, place }, t) => ({ title: place, preview: t('local.hiddenText', { text }) }),
      follow: openCases,
    }),
    noticeKind('moderationAppeal', {
      begins: ['moderation-appeal-'],
      read(_, word) {
        const outcome = outcomes.find(known => known === word);
        return outcome && { outcome };
      },
      say: ({ outcome }, t) => ({
        title: t('local.moderationAppeal.title'),
        preview: t(`local.moderationAppeal.${outcome}`),
      }),
      follow: openCases,
    }),
  ],
};
