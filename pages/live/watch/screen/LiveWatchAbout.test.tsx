/*
 * Renders the facts of a stream and checks that its start time follows the clock format chosen in
 * the settings rather than a fixed one.
 */
import { screen } from '@testing-library/react';
import { test } from 'vitest';
import { settingsService } from '#core/settings/settingsService.ts';
import { themeService } from '#core/settings/themeService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { type LiveShareRow, mapLiveShareRow } from '../../shares/liveShare.ts';
import { LiveWatchAbout } from './LiveWatchAbout.tsx';

test('a stream began at the time of the chosen clock', async () => {
  const { appearanceSettings, accessibilitySettings } = settingsService.getSettings();
  const choose = (timeFormat: '24h' | 'system') =>
    themeService.applyDocumentPreferences('light', { ...appearanceSettings, timeFormat }, accessibilitySettings);
  choose('24h');
  // Built from local parts, so half past eight in the evening reads 20:30 in whatever time zone
  // the test runs.
  const startedAt = new Date(2026, 0, 5, 20, 30).toISOString();
  const session = mapLiveShareRow({ title: 'Chess', category: 'gaming', started_at: startedAt } as LiveShareRow);
  renderInShell(<LiveWatchAbout session={session} community={undefined} />);
  await screen.findByText('20:30');
  // The format was applied through a shared service, so it is put back.
  choose('system');
});
