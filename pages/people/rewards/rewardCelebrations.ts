import { platform } from '#core/platform/platform.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { notificationPolicyStateService } from '#notifications/routing/notificationPolicyStateService.ts';
import { routeNotification } from '#notifications/routing/notificationRouting.ts';
import { nativeNotificationService } from '#notifications/toasts/nativeNotificationService.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { rewardCopy, rewardRuleLabel } from './rewardCopy.ts';
import type { RewardGrant, RewardNotificationState } from './rewardGrant.ts';
import { rewardPreferencesChanged } from './rewardPreferences.ts';
import { type RewardService, rewardService } from './rewardService.ts';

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
  /** Looks for rewards until the answer is called. `news` tells when there may be new ones. */
  start(shell: Pick<Shell, 'userId' | 'use'>, news: ReadableStore<unknown>): () => void;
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

function createRewardCelebrations(service: RewardService = rewardService): RewardCelebrations {
  const store = createStore(nothing);
  const patch = (changes: Partial<CelebrationState>) => store.update(state => ({ ...state, ...changes }));
  let userId: string | undefined;
  let use: Shell['use'];
  let sought: { readonly grantId: string; readonly isShare: boolean } | undefined;
  let card: { readonly grant: RewardGrant; takeBack(): void } | undefined;
  let isReading = false;
  let isOutdated = false;

  const copy = () => rewardCopy(localizationService.getLanguage());
  const titleOf = ({ rule }: RewardGrant) => rewardRuleLabel(rule, localizationService.getLanguage());

  async function refresh(): Promise<void> {
    isOutdated = true;
    if (isReading) return;
    isReading = true;
    while (isOutdated && userId) {
      isOutdated = false;
      await readOnce(userId);
    }
    isReading = false;
  }

  async function readOnce(reader: string): Promise<void> {
    const wanted = sought;
    const shown = store.getSnapshot().grant ?? card?.grant;
    const answer = await service.read(reader, wanted?.grantId ?? shown?.id);
    if (reader !== userId || wanted !== sought) return;
    if (answer) patch({ isAnimated: answer.preferences.celebration, hasMore: answer.pending.length > 0 });
    if (wanted) {
      sought = undefined;
      if (answer?.selected) open(answer.selected, wanted.isShare);
      else pushToast(copy().unavailable, 'error');
    } else if (shown && answer?.selected?.status === 'revoked') open(answer.selected);
    else if (!shown && answer && document.visibilityState === 'visible') await announce(reader, answer);
    if (answer?.preferences.system) await tellSystem(reader);
  }

  async function announce(reader: string, { pending, preferences }: RewardNotificationState): Promise<void> {
    const [grant] = pending;
    if (!grant || !(await service.markSeen(reader, grant.id)) || reader !== userId) return;
    patch({ hasMore: pending.length > 1 });
    const ended = new AbortController();
    const own = { grant, takeBack: () => ended.abort() };
    const timers = [
      setTimeout(own.takeBack, cardLifetime),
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
  async function tellSystem(reader: string): Promise<void> {
    const policy = use(notificationPolicyStateService).getSnapshot();
    const mayTell = routeNotification({ category: 'system' }, policy).desktop && platform.notifications.isAvailable();
    if (!mayTell) return;
    for (const grant of await service.claimSystemNotifications(reader)) {
      const tag = `reward:${grant.id}`;
      await use(nativeNotificationService).showNotification({ title: copy().won, body: titleOf(grant), tag });
    }
  }

  function open(grant: RewardGrant, isShare = false): void {
    card?.takeBack();
    patch({ grant, isShare: isShare && grant.status === 'granted', feedback: null });
  }

  function celebrate(grantId: string, action: 'view' | 'share' = 'view'): boolean {
    if (!userId) return false;
    card?.takeBack();
    sought = { grantId, isShare: action === 'share' };
    void refresh();
    return true;
  }

  /** Does one thing with the grant in the dialog, and says there what came of it if it still stands there. */
  async function act(action: (person: string, grant: RewardGrant) => Promise<CelebrationState['feedback']>) {
    const { grant, isBusy } = store.getSnapshot();
    if (!userId || !grant || isBusy) return;
    patch({ isBusy: true, feedback: null });
    const feedback = await action(userId, grant);
    patch({ isBusy: false, ...(store.getSnapshot().grant?.id === grant.id && { feedback }) });
  }

  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    celebrate,
    start(shell, news) {
      const person = shell.userId;
      userId = person;
      use = shell.use;
      void service.setPreferences(person);
      void refresh();
      const request = () => void refresh();
      const poll = setInterval(request, pollPause);
      const stopNews = news.subscribe(request);
      document.addEventListener('visibilitychange', request);
      addEventListener(rewardPreferencesChanged, request);
      return () => {
        userId = undefined;
        sought = undefined;
        card?.takeBack();
        clearInterval(poll);
        stopNews();
        document.removeEventListener('visibilitychange', request);
        removeEventListener(rewardPreferencesChanged, request);
        store.set(nothing);
      };
    },
    close() {
      patch({ grant: null, isShare: false, feedback: null });
      void refresh();
    },
    pin: () => act(async (person, { badgeId }) => (badgeId ? service.pinAward(person, badgeId) : null)),
    share: () =>
      act(async (person, grant) => {
        const url = await service.mintShare(person, grant.id, localizationService.getLanguage());
        return url ? offer(url, titleOf(grant)) : 'unavailable';
      }),
  };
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

export const rewardCelebrations = createRewardCelebrations();
