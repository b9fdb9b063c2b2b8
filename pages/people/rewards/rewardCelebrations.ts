import { platform } from '#core/platform/platform.ts';
import { createRefresh } from '#core/realtime/createRefresh.ts';
import { reuseKnown } from '#core/state/changeRecords.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { followNewest } from '#notifications/inbox/followNewest.ts';
import { notificationCenter } from '#notifications/inbox/notificationCenter.ts';
import type { NotificationItem } from '#notifications/inbox/notificationItem.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { routeNotification } from '#notifications/routing/notificationRouting.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { profileBadgeService } from '../badges/profileBadgeService.ts';
import { rewardCopy, rewardRuleLabel } from '../records/rewardCopy.ts';
import type { RewardGrant, RewardNotificationState } from './rewardGrant.ts';
import { rewardPreferencesChanged } from './rewardPreferences.ts';
import { rewardService } from './rewardService.ts';

interface CelebrationState {
  /** The one in the dialog. */
  readonly grant: RewardGrant | null;
  /** Somebody came here to share it. */
  readonly isShare: boolean;
  readonly hasMore: boolean;
  /** The person likes to be celebrated. */
  readonly isAnimated: boolean;
  readonly isBusy: boolean;
  readonly feedback: 'pinned' | 'full' | 'shared' | 'unavailable' | null;
}

/** Lets people notice what they have won: a card first, then the celebration. */
export interface RewardCelebrations extends ReadableStore<CelebrationState> {
  /** Looks for rewards until the answer is called. */
  start(): () => void;
  celebrate(grantId: string, action?: 'view' | 'share'): boolean;
  close(): void;
  pin(): Promise<void>;
  share(): Promise<void>;
}

const nothing: CelebrationState = {
  grant: null,
  isShare: false,
  hasMore: false,
  isAnimated: false,
  isBusy: false,
  feedback: null,
};
const pollPause = 45_000;
const cardLifetime = 8_000;
const timeToSeeTheCard = 650;

function createRewardCelebrations(shell: Shell): RewardCelebrations {
  const store = createStore(nothing);
  const patch = (changes: Partial<CelebrationState>) =>
    store.update(state => reuseKnown(state, { ...state, ...changes }));
  let sought: { readonly grantId: string; readonly isShare: boolean } | undefined;
  let card: { readonly grant: RewardGrant; takeBack(): void } | undefined;

  const copy = () => rewardCopy(localizationService.getLanguage());
  const titleOf = ({ rule }: RewardGrant) => rewardRuleLabel(rule, localizationService.getLanguage());

  const refresh = createRefresh(async () => {
    if (!shell.hasEnded) await read();
  }, 0);

  async function read(): Promise<void> {
    const wanted = sought;
    const shown = store.getSnapshot().grant ?? card?.grant;
    const reply = await rewardService.readMyRewardNotifications(wanted?.grantId ?? shown?.id);
    const answer = reply.ok ? reply.data : undefined;
    if (shell.hasEnded || wanted !== sought) return;
    if (answer) {
      const hasMore = answer.pending.some(({ id }) => id !== answer.selected?.id);
      patch({ isAnimated: answer.preferences.celebration, hasMore });
    }
    if (wanted) {
      sought = undefined;
      if (answer?.selected) {
        // Nobody has to tell them of it any more.
        void rewardService.markSeen(wanted.grantId);
        open(answer.selected, wanted.isShare);
      } else pushToast(copy().unavailable, 'error');
    } else if (shown && answer?.selected?.status === 'revoked') open(answer.selected);
    else if (!shown && answer && document.visibilityState === 'visible') await announce(answer);
    if (answer?.preferences.system && !shell.hasEnded) await tellSystem();
  }

  async function announce({ pending, preferences }: RewardNotificationState): Promise<void> {
    const [grant] = pending;
    if (!grant || !(await rewardService.markSeen(grant.id)) || shell.hasEnded) return;
    patch({ hasMore: pending.length > 1 });
    const ended = new AbortController();
    const own = { grant, takeBack: () => ended.abort() };
    const timers = [
      setTimeout(() => {
        own.takeBack();
        void refresh();
      }, cardLifetime),
      preferences.celebration ? setTimeout(() => open(grant), timeToSeeTheCard) : undefined,
    ];
    ended.signal.addEventListener('abort', () => {
      for (const timer of timers) clearTimeout(timer);
      if (card === own) card = undefined;
    });
    card = own;
    pushToast(copy().won, 'success', titleOf(grant), {
      label: copy().view,
      onSelect: () => celebrate(grant.id),
      until: ended.signal,
    });
  }

  /** Each is handed out once: nobody asks for them while they would be kept quiet. */
  async function tellSystem(): Promise<void> {
    const policy = shell.use(notificationPolicyStateService).getSnapshot();
    const mayTell = routeNotification({ category: 'system' }, policy).desktop && platform.notifications.isAvailable();
    if (!mayTell) return;
    const claimed = await rewardService.claimSystemNotifications();
    for (const grant of claimed.ok ? claimed.data : []) {
      await shell.use(nativeNotificationService).showNotification({
        title: copy().won,
        body: titleOf(grant),
        tag: `reward:${grant.id}`,
        // Brings the window forward, where the reward is celebrated.
        deepLink: 'zuvan://auth/open',
      });
    }
  }

  function open(grant: RewardGrant, isShare = false): void {
    card?.takeBack();
    patch({ grant, isShare: isShare && grant.status === 'granted', feedback: null });
  }

  function celebrate(grantId: string, action: 'view' | 'share' = 'view'): boolean {
    card?.takeBack();
    sought = { grantId, isShare: action === 'share' };
    void refresh();
    return true;
  }

  /** Does one thing with the grant in the dialog, and says there what came of it if it still stands there. */
  async function act(action: (grant: RewardGrant) => Promise<CelebrationState['feedback']>) {
    const { grant, isBusy } = store.getSnapshot();
    if (!grant || isBusy) return;
    patch({ isBusy: true, feedback: null });
    const feedback = await action(grant);
    patch({ isBusy: false, ...(store.getSnapshot().grant?.id === grant.id && { feedback }) });
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    celebrate,
    start() {
      void rewardService.setPreferences();
      void refresh();
      const request = () => void refresh();
      // Neither that something is taken back is told of, nor what the system is to tell later.
      const poll = setInterval(request, pollPause);
      const isWin = ({ rewardGrantId }: NotificationItem) => rewardGrantId !== undefined;
      const stopNews = followNewest(shell.use(notificationCenter), isWin, request);
      document.addEventListener('visibilitychange', request);
      addEventListener(rewardPreferencesChanged, request);
      return () => {
        card?.takeBack();
        clearInterval(poll);
        stopNews();
        document.removeEventListener('visibilitychange', request);
        removeEventListener(rewardPreferencesChanged, request);
      };
    },
    close() {
      patch({ grant: null, isShare: false, feedback: null });
      void refresh();
    },
    pin: () => act(async ({ badgeId }) => (badgeId ? pin(shell.userId, badgeId) : null)),
    share: () =>
      act(async grant => {
        const address = await rewardService.mintShare(grant.id, localizationService.getLanguage());
        return address.ok ? offer(address.data, titleOf(grant)) : 'unavailable';
      }),
  };
}

async function pin(ownId: string, badgeId: string): Promise<'pinned' | 'full' | 'unavailable'> {
  const answer = await profileBadgeService.pinAward(ownId, badgeId);
  if (answer.ok) return 'pinned';
  return answer.error.code === 'SHOWCASE_FULL' ? 'full' : 'unavailable';
}

async function offer(url: string, title: string): Promise<'shared' | 'unavailable' | null> {
  if (!navigator.share) return (await platform.clipboard.writeText(url)).ok ? 'shared' : 'unavailable';
  try {
    await navigator.share({ url, title });
    return null;
  } catch (error) {
    return error instanceof DOMException && error.name === 'AbortError' ? null : 'unavailable';
  }
}

export const rewardCelebrations = kept('rewardCelebrations', createRewardCelebrations);
