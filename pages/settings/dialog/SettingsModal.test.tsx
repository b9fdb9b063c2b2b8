/*
 * Tests the settings dialog inside a real shell, with small made-up pages in place of the
 * application's own. The first two hold a page back with a promise and let it arrive after the
 * person has moved on or closed the dialog. The others cover drafts that outlive their page and
 * guard against closing, and the way from the search to a found page.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { SettingsSection } from '#core/settings/settingsSections.ts';
import { provide } from '#shell/kernel/service.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { type Addition, add } from '#shell/kernel/slot.ts';
import { OverlayLayer, settingsDialog } from '#shell/notices/OverlayLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { SettingsModal } from './SettingsModal.tsx';
import { useSettingsDraft } from './settingsDrafts.ts';
import { settingsPages, settingsPieces } from './settingsPages.ts';

/**
 * Provides SettingsModal for the overlay layer, then opens it through the shell, so that section
 * changes come back as props just as they do in use. The shell is returned for tests that act on
 * overlays or navigation directly.
 */
function open(section: SettingsSection, adds: readonly Addition[]): Shell {
  const provides = [provide(settingsDialog, async () => SettingsModal)];
  const { shell } = renderInShell(<OverlayLayer />, [{ name: 'settings', adds, provides }]);
  act(() => shell.overlays.openSettings(section));
  return shell;
}
const choose = (section: string) => fireEvent.click(screen.getByRole('button', { name: section }));

test('whoever has gone on to another page stays there, however late the one before arrives', async () => {
  // The test decides when this page arrives, so the order of the two loads is fixed and not left
  // to timing.
  const late = Promise.withResolvers<() => string>();
  const pages = [
    add(settingsPages, 1, { section: 'Account', icon: 'user', load: async () => () => 'Who you are' }),
    add(settingsPages, 2, { section: 'Storage', icon: 'stack', load: () => late.promise }),
    add(settingsPages, 3, { section: 'Appearance', icon: 'palette', load: async () => () => 'How it looks' }),
  ];
  open('Account', pages);
  await screen.findByText('Who you are');
  choose('Storage');
  choose('Appearance');
  await screen.findByText('How it looks');
  // Resolving inside an awaited act lets what follows the load run before the check; otherwise the
  // absence below would prove nothing.
  await act(async () => late.resolve(() => 'What is stored'));
  expect(screen.queryByText('What is stored')).toBeNull();
});

test('settings that were closed stay closed when a page arrives that was chosen before', async () => {
  const late = Promise.withResolvers<() => string>();
  const { overlays } = open('Account', [
    add(settingsPages, 1, { section: 'Account', icon: 'user', load: async () => () => 'Who you are' }),
    add(settingsPages, 2, { section: 'Storage', icon: 'stack', load: () => late.promise }),
  ]);
  await screen.findByText('Who you are');
  choose('Storage');
  act(() => overlays.closeSettings());
  // The page arrives after the dialog is gone; were it still wanted, opening it would set the
  // settings again.
  await act(async () => late.resolve(() => 'What is stored'));
  expect(overlays.getSnapshot().settings).toBeNull();
});

/**
 * A page with one field whose text lives in the drafts and not in the component. An emptied field
 * becomes undefined, meaning no draft, and is shown as ''.
 */
function Bio() {
  const [bio = '', setBio] = useSettingsDraft<string>('bio');
  return <input aria-label="Bio" value={bio} onChange={event => setBio(() => event.target.value || undefined)} />;
}

test('what was typed outlives a look at another section, and nothing closes the settings over it unasked', async () => {
  const adds = [
    add(settingsPages, 1, { section: 'Profile', icon: 'user', load: async () => Bio }),
    add(settingsPages, 2, { section: 'Storage', icon: 'stack', load: async () => () => 'What is stored' }),
    add(settingsPieces, 1, { section: 'Storage', name: 'more', load: async () => () => <p>More of it</p> }),
  ];
  const { overlays, navigation } = open('Profile', adds);
  fireEvent.change(await screen.findByLabelText('Bio'), { target: { value: 'Half a' } });
  choose('Storage');
  // The text comes from a piece, so this also shows that pieces appear along with the page of
  // their section.
  await screen.findByText('More of it');
  // Somebody is led there once more, as before.
  act(() => overlays.openSettings('Profile'));
  // Profile was unmounted in between, so the text can only have come back from the drafts.
  expect(await screen.findByDisplayValue('Half a')).toBeTruthy();

  // Opening the palette would close the settings, so the draft holds it back until the guard is
  // answered.
  act(() => overlays.openPalette());
  expect(overlays.getSnapshot()).toMatchObject({ settings: 'Profile', isPaletteOpen: false });
  act(() => navigation.guard.answer(false));
  act(() => overlays.closeSettings());
  // The refusal above settled one question only; closing asks again and waits for its own answer.
  expect(overlays.getSnapshot().settings).toBe('Profile');
  act(() => navigation.guard.answer(true));
  expect(overlays.getSnapshot().settings).toBeNull();
});

test('Enter in the search leads to what was found, away from the list, and takes the keyboard along', async () => {
  open('Account', [
    add(settingsPages, 1, { section: 'Account', icon: 'user', load: async () => () => 'Who you are' }),
    add(settingsPages, 2, { section: 'Keyboard Shortcuts', icon: 'keyboard', load: async () => () => 'All keys' }),
  ]);
  await screen.findByText('Who you are');
  // Where list and page take turns, data-shown tells whether the list is in front.
  const list = document.querySelector('.ui-places-dialog-side')!;
  fireEvent.click(screen.getByRole('button', { name: 'Settings' }));
  expect(list.getAttribute('data-shown')).toBe('true');
  const search = screen.getByRole('searchbox');
  fireEvent.change(search, { target: { value: 'shortcut' } });
  fireEvent.keyDown(search, { key: 'Enter' });
  await screen.findByText('All keys');
  expect(list.getAttribute('data-shown')).toBe('false');
  // The focus may move a little after the page has appeared, hence the wait.
  await waitFor(() => expect(document.activeElement?.className).toContain('settings-content'));
});
