import { noticeKind } from '#notifications/inbox/noticeKinds.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { rewardCelebration } from './records/rewardCelebration.ts';
import { rewardCopy, rewardRuleLabel } from './records/rewardCopy.ts';

declare module '#notifications/inbox/noticeKinds.ts' {
  interface NoticeFacts {
    friend: { readonly event: 'requested' | 'accepted'; readonly actor?: string };
    follow: { readonly actor: string };
    followRequest: { readonly event: 'requested' | 'approved'; readonly actor: string };
    reward: { readonly rule: string; readonly revoked: boolean };
  }
}

/** What people read under a name: whoever is named there isn't just anybody. */
const friendBodies = {
  requested: 'desktop.friendRequestReceived.body',
  accepted: 'desktop.friendRequestAccepted.body',
} as const;

const friendNews: Readonly<Record<string, 'requested' | 'accepted'>> = { received: 'requested', accepted: 'accepted' };
const followNews: Readonly<Record<string, 'requested' | 'approved'>> = { request: 'requested', approved: 'approved' };

const grantId = /:([\da-f-]{36})$/i;

export const feature: Feature = {
  name: 'peopleNotices',
  adds: [
    noticeKind('friend', {
      begins: ['desktop:friend_request_'],
      read({ title: actor }, word) {
        const event = friendNews[word];
        return event && { event, actor };
      },
      mark: ({ event }, { resource_id: friendRequestId }) => ({
        preferenceCategory: event === 'requested' ? 'friend_request' : 'friend_acceptance',
        ...(event === 'requested' && friendRequestId && { friendRequestId }),
      }),
      say: ({ event, actor }, t) => ({
        title: actor || t(`local.friends.${event}.title`),
        preview: t(actor ? friendBodies[event] : `local.friends.${event}.preview`),
        context: t('local.friends.context'),
        desktopBody: t(`local.friends.${event}.desktop`),
      }),
      isFromSomebody: () => true,
    }),
    noticeKind('follow', {
      begins: ['social-follow:'],
      read: ({ title: actor }) => ({ actor }),
      say: ({ actor }, t) => ({
        title: actor,
        preview: t('local.follow.preview'),
        context: t('local.friends.context'),
      }),
      isFromSomebody: () => true,
    }),
    noticeKind('followRequest', {
      begins: ['follow-'],
      read({ title: actor }, word) {
        const event = followNews[word];
        return event && { event, actor };
      },
      say: ({ event, actor }, t) => ({
        title: actor,
        preview: t(`local.followRequest.${event}`),
        context: t('local.followRequest.context'),
      }),
      // The answer is given on one's own page, not on theirs.
      follow: ({ navigation }, { event }) => (event === 'requested' ? navigation.open('profile') : undefined),
      isFromSomebody: () => true,
    }),
    noticeKind('reward', {
      begins: ['reward.'],
      read: ({ context_label: rule, source_event_id: source }, event) =>
        grantId.test(source ?? '') ? { rule, revoked: event === 'revoked' } : undefined,
      mark(_, { source_event_id: source }) {
        const rewardGrantId = grantId.exec(source ?? '')?.[1];
        return rewardGrantId ? { rewardGrantId } : {};
      },
      say({ rule, revoked }, _, locale) {
        const copy = rewardCopy(locale);
        return revoked
          ? { title: copy.revoked, preview: copy.history, context: copy.settings }
          : { title: copy.won, preview: rewardRuleLabel(rule, locale), context: copy.settings };
      },
      follow: ({ use }, _, { rewardGrantId }) =>
        (rewardGrantId !== undefined && use(rewardCelebration).celebrate(rewardGrantId)) || undefined,
    }),
  ],
};
