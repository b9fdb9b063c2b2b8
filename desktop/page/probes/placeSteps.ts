/*
 * Moves the page between its places: sidebar entries, sections of the settings, themes, languages,
 * the event wizard and the legal texts. Apart from closeOverlays, the exported steps press
 * controls, wait for the page to follow and return a snapshot. The settings are the shared way in:
 * openNav goes through them for places missing from the sidebar, and setTheme and setLocale open
 * their section there. Waits are bounded and steps carry on when one runs out, so callers have to
 * read the returned fields to learn whether the change came.
 */
import { shownText } from './readPage.ts';
import { snapshot } from './snapshot.ts';
import { canBePressed, find, longestDelay, press, wait, waitFor } from './usePage.ts';

const settings = '.settings-modal';
/** Places that a person may have taken out of the sidebar. They stay within reach of the settings. */
const movable = ['events', 'bookmarks', 'helpSupport', 'business'];

const pressNav = (key: string): boolean => press(`[data-nav-key="${key}"]`);

export function closeOverlays() {
  press(`${settings} .modal-close, .legal-document-modal button[aria-label]`);
}

export async function openNav(key: string) {
  closeOverlays();
  await wait(200);
  let clicked = pressNav(key);
  if (!clicked && movable.includes(key)) {
    await openSettings('Shortcuts');
    clicked = press(`[data-settings-shortcut="${key}"]`);
  }
  // For 'dm' the wait for its layout is the only one.
  if (key !== 'dm') await wait(700);
  if (clicked) await waitFor(() => isOpen(key), longestDelay);
  return { clicked, ...snapshot() };
}

/** Of most places the list beside them says whether they are open. */
function isOpen(key: string): boolean {
  // These two are judged by their screen, the others by the mark on their sidebar entry. A place
  // opened from the settings may have no such entry; it counts as open, or the wait in openNav
  // would run to its limit.
  const screen = { dm: '[data-dm-layout]', events: '.events-workspace' }[key];
  if (screen) return find(screen) !== null;
  return find(`[data-nav-key="${key}"]`)?.classList.contains('is-active') ?? true;
}

export async function openSettings(section?: string) {
  // With the settings closed and no entry to press, the way leads through the navigation group: it
  // is unfolded if collapsed, then its child button is pressed.
  if (!find(settings) && !pressNav('settings')) {
    const group = find('.global-settings-nav__parent');
    if (group?.ariaExpanded === 'false') press(group);
    press(await waitFor(() => find<HTMLButtonElement>('button.global-settings-nav__child'), 4_000));
  }
  await waitFor(() => find(settings), 8_000);
  if (section) {
    // Looked up anew on each call, so the check after the press sees the tab that stands there by
    // then.
    const tab = () => find(`${settings} [data-settings-section="${CSS.escape(section)}"]`);
    const found = await waitFor(tab, 4_000);
    if (found && !found.classList.contains('active')) {
      press(found);
      await waitFor(() => tab()?.classList.contains('active'), 4_000);
    }
  }
  return snapshot();
}

const themes = ['light', 'dark', 'system'] as const;
/** On a busy machine the settings may still be closing when they are wanted again, and then they go. */
const mostTries = 3;

export async function setTheme(mode: (typeof themes)[number]) {
  // A legal text still open after eight seconds leaves the theme untouched.
  if (!(await waitFor(() => !find('.legal-document-modal'), 8_000))) return snapshot();
  // Found by position, so the cards have to stand in the order of `themes`: 'dark' is the second
  // one.
  const card = () => document.querySelectorAll<HTMLElement>('.theme-grid .theme-card')[themes.indexOf(mode)];
  for (let tries = 0; tries < mostTries && !canBePressed(card()); tries++) {
    await openSettings('Appearance');
    await waitFor(() => canBePressed(card()), 4_000);
  }
  press(card());
  // For 'system' the mark on the card has to do, since the resulting theme depends on the
  // computer.
  await waitFor(
    () =>
      card()?.classList.contains('selected') && (mode === 'system' || document.documentElement.dataset.theme === mode),
    longestDelay,
  );
  return snapshot();
}

export async function setLocale(code: string) {
  const section = 'Language & Region';
  await openSettings(section);
  // One text belongs to the dialog and one to the sidebar, so together they show that the language
  // has reached both.
  const places = [`${settings} [data-settings-section="${section}"]`, '[data-nav-key="friends"]'];
  const readNames = () => places.map(place => shownText(find(place)));
  // Has to be read before the choice is pressed, as isThere compares against it.
  const names = readNames();
  // When the page goes from another language to 'de', 'Friends' already differs from the old name
  // but is only the stopgap. So each text must have changed and must not start with its English
  // form. For 'en' the change alone is enough.
  const english = [section, 'Friends'];
  // People are shown English as long as their language is on its way.
  const isThere = () =>
    readNames().every((name, at) => name !== names[at] && (code === 'en' || !name.startsWith(english[at]!)));
  const choice = await waitFor(() => find(`[data-locale="${code}"]`), longestDelay);
  // Nothing is pressed when the language is stored already. The texts would then stay as they are,
  // and waiting for a change would run to the limit.
  const isOther = readStoredLanguage() !== code && press(choice);
  await wait(600);
  // The texts of a language come after the choice, to the dialog first.
  if (isOther) await waitFor(isThere, longestDelay);
  return { stored: readStoredLanguage(), ...snapshot() };
}

function readStoredLanguage(): string {
  try {
    // A malformed entry, or one without appearanceSettings, throws here and ends in the catch.
    return JSON.parse(localStorage.getItem('zuvan-settings') ?? '').appearanceSettings.language ?? '';
  } catch {
    return '';
  }
}

export async function openEventsCreate() {
  const create = '.events-workspace__header .events-workspace__primary';
  if (!find(create)) pressNav('events');
  press(await waitFor(() => find<HTMLButtonElement>(create), 8_000));
  const wizard = await waitFor(() => find('.events-wizard'), 8_000);
  if (wizard) {
    // The button is known by its label, in English or Turkish, so the page has to be in one of
    // these for the wizard to be closed here.
    press([...wizard.querySelectorAll('button')].find(({ ariaLabel }) => /close|kapat/i.test(ariaLabel ?? '')));
    await waitFor(() => !find('.events-wizard'), 4_000);
  }
  return { wizard: Boolean(wizard), closed: !find('.events-wizard'), ...snapshot() };
}

export async function openLegal() {
  if (!find(settings)) {
    pressNav('settings');
    await wait(700);
  }
  const list = find('.settings-nav-body');
  list?.scrollTo(0, list.scrollHeight);
  const tab = () => find('[data-settings-section="Legal"]');
  tab()?.scrollIntoView({ block: 'center' });
  tab()?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
  await wait(700);
  // Looked up again after the pause, so this tells whether the tab is there now, not whether the
  // click did anything.
  const legalTab = tab() !== null;
  const legalPanel = Boolean(await waitFor(() => find('.legal-settings-stack .legal-settings-panel'), longestDelay));
  const legalTabActive = tab()?.classList.contains('active') ?? false;
  const firstText = find('.legal-settings-panel > button');
  firstText?.scrollIntoView({ block: 'center' });
  press(firstText);
  // The text may open as a dialog of its own or inside the settings.
  await waitFor(() => find('.legal-document-modal, .settings-legal-document'), 3_000);
  return { legalTab, legalTabActive, legalPanel, ...snapshot() };
}
