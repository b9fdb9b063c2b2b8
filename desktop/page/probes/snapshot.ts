/*
 * Condenses the page into one flat record of its screens, panels, counts and attributes, with an
 * audit of the visible text inside it. Both functions read the page as it stands, without waiting
 * or pressing, so a caller that expects a change has to wait for it first. Steps of the walk also
 * poll single fields, such as summaryCollapsed or searchOpen, so a changed selector here alters
 * what they wait for and not only what they report.
 */
import { redact, shownText, visibleText } from './readPage.ts';
import { find, identifierField } from './usePage.ts';

const longestSample = 320;
/**
 * A word character or another dot has to follow the first dot: 'settings.title' counts as a raw
 * key, while a sentence ending in 'settings.' before a space does not.
 */
const textKeys = /\b(?:nav|feed|home|sidebar|settings|chrome|legal|messages|prototype)\.[\w.]+/g;
const services = /supabase\.co|livekit\.cloud|resend\.com|neon\.tech/i;

/** What should never be read by people, looked for in everything that stands on the page. */
export function textAudit() {
  const text = visibleText();
  // The lists are cut short to keep the report small, and a raw key that stands in several places
  // is listed once. `digits` takes runs of exactly eleven: the lookarounds keep it from matching
  // part of a twelve-digit number.
  return {
    rawKey: [...new Set(text.match(textKeys) ?? [])].slice(0, 8),
    zuvanBrand: /\bZUVAN\b/.test(text),
    sql: /postgres:\/\/|sqlstate|\bPGRST\d+|syntax error at or near/i.test(text),
    provider: services.test(text),
    digits: (text.match(/(?<!\d)\d{11}(?!\d)/g) ?? []).slice(0, 6),
    personalPattern: /\p{L}{2,} \p{L}{2,} ?\( ?Brastel/u.test(text),
    sample: redact(text, longestSample),
  };
}

const isThere = (selector: string) => find(selector) !== null;
/**
 * Keeps a missing attribute apart from one that is there with an empty value, which is returned as
 * it is.
 */
const readAttribute = (name: string) => find(`[${name}]`)?.getAttribute(name) ?? 'absent';
/**
 * Needs the sidebar entry itself. A place without one is not seen here, which is why savedOpen and
 * helpOpen also look for the screen.
 */
const isAt = (key: string) => isThere(`[data-nav-key="${key}"].is-active`);
const dialogs = '.legal-document-modal, .settings-legal-document, .settings-modal, [role="dialog"]';

/** Everything that a step of the walk may have changed. */
export function snapshot() {
  const text = visibleText();
  // Without a version in the meta tag, versionVisible looks for a NUL character, which does not
  // turn up in ordinary text; an empty string would be found in any text and make the field true.
  // unlabeledNav falls back to the shown text only where there is no aria-label, so an entry with
  // a blank label counts as unlabeled even if it shows words. dialogWidth is 0 when no dialog is
  // there.
  return {
    title: document.title,
    theme: document.documentElement.dataset.theme ?? '',
    bodyLength: text.length,
    childCount: document.body?.childElementCount ?? 0,
    loginVisible: identifierField() !== null,
    shell: isThere('[data-nav-key="feed"], .global-app-sidebar'),
    summaryExpanded: isThere('.feed-home-hero'),
    summaryCollapsed: isThere('.feed-home-hero-collapsed'),
    skeletonCount: document.querySelectorAll('[class*="skeleton" i], [aria-busy="true"]').length,
    connectionNotice: readAttribute('data-connection-notice'),
    notificationOpen: isThere('.notif-panel, .notification-center, [class*="notif-"]'),
    notificationDialog: isThere('[role="dialog"]'),
    searchOpen: isThere(
      '.titlebar-search[aria-expanded="true"], [class*="search-palette"], [class*="command-palette"], input[type="search"]',
    ),
    noSelection: isThere('[data-dm-no-selection="true"]'),
    dmLayout: isThere('[data-dm-layout]'),
    dmUnread: isThere('[data-dm-unread-divider="true"]'),
    communityUnread: isThere('.unread-divider'),
    profileOpen: isThere('.profile-view, .profile-header, [class*="profile-view"]'),
    handleVisible: /@\w{2,}/.test(text),
    avatarPresent: isThere('.profile-view img, .global-user-card__avatar img, .user-avatar'),
    eventsOpen: isThere('.events-workspace'),
    eventsWizard: isThere('.events-wizard'),
    savedOpen: isAt('bookmarks') || isThere('.saved-messages, [class*="saved-"]'),
    helpOpen: isAt('helpSupport') || isThere('.help-center, [class*="help-center"]'),
    liveOpen: isAt('live'),
    businessOpen: isAt('business'),
    settingsOpen: isThere('.settings-modal'),
    legalOpen: isThere('.legal-document-modal, .settings-legal-document'),
    legalReview: isThere('.legal-review-banner'),
    versionVisible: text.includes(find<HTMLMetaElement>('meta[name="zuvan-version"]')?.content || '\0'),
    startupRecovery: isThere('.startup-error-screen'),
    startupTitle: isThere('#startup-error-title'),
    startupLayout: readAttribute('data-startup-layout'),
    dmQuickSwitch: readAttribute('data-dm-quick-switch'),
    dmNewMessage: readAttribute('data-dm-new-message'),
    frequentLoading: readAttribute('data-frequent-loading-design'),
    notificationFooter: isThere('.notif-panel__footer'),
    feedOnboarding: readAttribute('data-feed-onboarding'),
    feedCardCount: document.querySelectorAll('.mention-feed-card, .unified-feed-card, .audio-feed-card').length,
    feedLoading: isThere('[data-feed-state="loading"], .mention-feed-loading'),
    i18nCrash: /I18nProvider/i.test(text),
    activeTag: document.activeElement?.tagName ?? '',
    unlabeledNav: [
      ...document.querySelectorAll<HTMLElement>('[data-nav-key], .titlebar-search, .titlebar-notification-button'),
    ].filter(item => !(item.ariaLabel ?? shownText(item)).trim()).length,
    dialogWidth: Math.round(find(dialogs)?.getBoundingClientRect().width ?? 0),
    navKeys: [...document.querySelectorAll<HTMLElement>('[data-nav-key]')]
      .map(item => item.dataset.navKey)
      .filter(Boolean),
    audit: textAudit(),
  };
}
