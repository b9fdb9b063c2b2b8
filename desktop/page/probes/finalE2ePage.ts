/*
 * Gathers the steps of the walk in one object and puts it on globalThis as __pr124, where code run
 * later in the page can call them. Steps from the neighbouring modules are passed on as they are.
 * The small ones defined here press a control, wait for a field of the snapshot to turn and answer
 * with a snapshot taken after that.
 */
import type { WalkSteps } from '../../verification/probes/walkSteps.ts';
import { dismissSetup, enterApp, login } from './enterApplication.ts';
import {
  closeOverlays,
  openEventsCreate,
  openLegal,
  openNav,
  openSettings,
  setLocale,
  setTheme,
} from './placeSteps.ts';
import { snapshot, textAudit } from './snapshot.ts';
import { exerciseCommunityChat, openFirstConversation, openFixtureCommunity } from './talkSteps.ts';
import { find, longestDelay, press, wait, waitFor } from './usePage.ts';

/** Presses something, gives the page a moment until it is `done`, and says what it shows then. */
async function pressAndLook(target: string, pause: number, done: (shown: ReturnType<typeof snapshot>) => boolean) {
  const isPressed = press(target);
  await wait(pause);
  // Without a press no change is due, so the snapshot is taken after the pause alone.
  if (isPressed) await waitFor(() => done(snapshot()), longestDelay);
  return snapshot();
}

/** The steps of the walk through an installed build, each with the page's own controls. */
const steps: WalkSteps = {
  snapshot,
  dismissSetup,
  login,
  enterApp,
  closeOverlays,
  openNav,
  openSettings,
  setTheme,
  setLocale,
  hideSummary: () => pressAndLook('.feed-home-hero__hide', 300, shown => shown.summaryCollapsed),
  // Waits for the feed as well as the summary, as the two may finish apart.
  showSummary: () =>
    pressAndLook('.feed-home-hero-collapsed__show', 300, shown => shown.summaryExpanded && !shown.feedLoading),
  async openNotifications() {
    const shown = await pressAndLook('.titlebar-notification-button', 400, ({ notificationOpen }) => notificationOpen);
    // Measured after the wait, on whatever dialog is found; 0 means there was none.
    return { ...shown, panelWidth: Math.round(find('[role="dialog"]')?.getBoundingClientRect().width ?? 0) };
  },
  openSearch: () => pressAndLook('.titlebar-search', 400, shown => shown.searchOpen),
  openFirstConversation,
  openFixtureCommunity,
  exerciseCommunityChat,
  openProfile: () => pressAndLook('[data-nav-key="profile"]', 700, shown => shown.profileOpen),
  openEventsCreate,
  openLegal,
  focusInfo() {
    const focused = document.activeElement;
    return {
      tag: focused?.tagName ?? '',
      label: focused?.getAttribute('aria-label') ?? '',
      key: focused?.getAttribute('data-nav-key') ?? '',
    };
  },
  recoveryClick() {
    const before = find('.startup-error-screen') !== null;
    const shown = snapshot();
    const next = find('.startup-error-primary');
    // The page loads anew after this, so the answer has to be away first.
    if (next) setTimeout(() => press(next), 80);
    // `clicked` says that the button was found and a press is due 80 ms later, not that it went
    // through. The snapshot shows the page before the reload.
    return { before, clicked: next !== null, blank: shown.bodyLength < 8, ...shown };
  },
  textAudit,
};

Object.assign(globalThis, { __pr124: steps });
