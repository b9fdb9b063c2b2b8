/*
 * Brings the page from wherever it starts to home: past the first-launch setup, through the
 * sign-in form and then any consent or onboarding screens. The steps press the page's own controls
 * and wait for what should follow. login hands over to enterApp, whose loop looks at the page
 * afresh in each round, so the screens may come in any order or not at all. The count of handle
 * tries sits on globalThis and outlasts one run, while retries of a stuck loading screen are
 * counted per call.
 */
import type { DesktopBridge } from '../../contract/bridge.ts';
import { snapshot } from './snapshot.ts';
import { find, identifierField, longestDelay, press, submitSignIn, wait, waitFor, write } from './usePage.ts';

const home = '[data-nav-key="feed"]';
const setup = '.first-launch-setup';
const mostHandles = 3;
const mostRetries = 3;
const mostInterests = 3;

/** Lives as long as the page does, however often this script is run in it. */
const attempts = globalThis as { __pr124HandleTries?: number };

/** Passes the setup of a new computer. */
export async function dismissSetup() {
  // Sign-in and home are valid starts too; the loop below then has nothing to do.
  await waitFor(() => find(setup) ?? identifierField() ?? find(home), 25_000);
  const next = '.first-launch-actions .primary';
  let clicks = 0;
  while (clicks < 16 && find(setup)) {
    await waitFor(() => find(next) ?? !find(setup), longestDelay);
    if (!press(next)) break;
    clicks++;
    await wait(700);
  }
  if (!find(setup)) await waitFor(() => identifierField() ?? find(home), longestDelay);
  return { clicks, ...snapshot() };
}

export async function login() {
  const bridge = (globalThis as { zuvanDesktop?: Partial<DesktopBridge> }).zuvanDesktop;
  await waitFor(() => identifierField() ?? find(home), 20_000);
  // Taken before the form is sent, since the field may be gone afterwards.
  const submitted = identifierField() !== null;
  submitSignIn(bridge?.getReleaseE2eFixture?.());
  return { submitted, ...(await enterApp()) };
}

/** Answers whatever stands between the sign-in and home. */
export async function enterApp() {
  const end = performance.now() + 90_000;
  let retries = 0;
  // Lets the first retry go ahead without the three-second gap.
  let lastRetry = Number.NEGATIVE_INFINITY;
  while (!find(home) && performance.now() < end) {
    const consent = find<HTMLInputElement>('.legal-acceptance-row input[type="checkbox"]');
    // Pressing a box that is already checked would clear it again.
    if (consent && !consent.checked) press(consent);
    press('.legal-reaccept-view .onboarding-primary');
    if (find('.onboarding-wizard, .auth-approved-card[data-auth-frame]')) await answerOnboarding();
    const isStuck = find('main.onboarding-loading') && retries < mostRetries && performance.now() - lastRetry >= 3_000;
    if (isStuck && retryLoading()) {
      retries++;
      lastRetry = performance.now();
    }
    await wait(500);
  }
  await waitFor(() => find('.feed-home-hero, .feed-home-hero-collapsed'), 15_000);
  return snapshot();
}

/**
 * The notice's button is tried only if the loading screen has none to press. Its dismiss button is
 * left out, as pressing it would count as a retry.
 */
const retryLoading = (): boolean =>
  press('main.onboarding-loading .error-state-card button, main.onboarding-loading .primary-button') ||
  press('.titlebar-connection-notice button:not(.titlebar-connection-notice__dismiss)');

async function answerOnboarding() {
  const frame = find('.auth-approved-card[data-auth-frame]')?.dataset.authFrame;
  if (frame === undefined) {
    if (!isHandleSettled()) tryHandle();
    press('.onboarding-wizard .onboarding-primary');
    return;
  }
  // Frame 4 leads on once a handle has been tried and is settled. A fresh try returns early, so
  // its availability can be looked up before the next round. After three tries tryHandle gives
  // false and the press goes ahead regardless.
  if (frame === '4' && (!attempts.__pr124HandleTries || !isHandleSettled()) && tryHandle()) return;
  if (frame === '5') await chooseInterests();
  press(frame === '7' ? '.auth-approved-primary.auth-approved-block' : '.auth-approved-footer .auth-approved-primary');
}

/**
 * CHECKING counts as settled, so a lookup under way is not replaced by another name.
 */
const isHandleSettled = () =>
  ['AVAILABLE', 'CHECKING'].includes(find('[data-handle-availability]')?.dataset.handleAvailability ?? '');

/** Answers whether another name was tried. */
function tryHandle(): boolean {
  const place = find('[data-public-handle-editor="onboarding"]');
  const field = place instanceof HTMLInputElement ? place : place?.querySelector('input');
  const tries = attempts.__pr124HandleTries ?? 0;
  if (!field || tries >= mostHandles) return false;
  attempts.__pr124HandleTries = tries + 1;
  // Six base-36 digits of the time in milliseconds repeat only after about 25 days.
  const handle = `pr124${Date.now().toString(36).slice(-6)}`;
  if (field.value !== handle) write(field, handle);
  return true;
}

async function chooseInterests() {
  const chips = () => [...document.querySelectorAll<HTMLElement>('.auth-approved-chips button[aria-pressed]')];
  for (const chip of chips()) {
    // Counted anew before each press and including chips that were on from the start: with two on
    // already, one more is pressed.
    if (chips().filter(({ ariaPressed }) => ariaPressed === 'true').length >= mostInterests) return;
    if (chip.ariaPressed !== 'true' && press(chip)) await wait(80);
  }
}
