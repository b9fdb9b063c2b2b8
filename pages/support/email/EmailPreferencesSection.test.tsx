/*
 * Checks what the switches show before the service has answered: a choice appears at once, goes
 * back if it couldn't be stored, and doesn't hold up the next one. Reading and storing are both
 * replaced by spies.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { EmailPreferencesSection } from './EmailPreferencesSection.tsx';
import { emailPreferences } from './emailPreferences.ts';

const usual = {
  support_updates: true,
  community_updates: false,
  product_announcements: false,
  radio_podcast_updates: false,
  optional_digest: false,
  marketing_advertising: false,
};

test('a choice that nobody could store goes back, also while the choices can’t be read', async () => {
  const read = vi.spyOn(emailPreferences, 'getPreferences').mockResolvedValue({ ok: true, data: usual });
  const change = vi.spyOn(emailPreferences, 'updatePreferences').mockResolvedValue(failure('NETWORK'));
  renderInShell(<EmailPreferencesSection />, [], 'ada');
  const offers = await screen.findByRole('switch', { name: /^Offers/ });
  // The first reading has succeeded, and from here on it fails too. The switch therefore can't
  // count on freshly loaded values to go back.
  read.mockResolvedValue(failure('NETWORK'));
  fireEvent.click(offers);
  // Nothing is awaited between the click and this line, so it sees the choice before its refusal.
  expect(offers.getAttribute('aria-checked')).toBe('true');
  await waitFor(() => expect(offers.getAttribute('aria-checked')).toBe('false'));
  expect(change).toHaveBeenCalledWith('ada', 'marketing_advertising', true);
});

test('a second choice counts while the first is still being stored', async () => {
  vi.spyOn(emailPreferences, 'getPreferences').mockResolvedValue({ ok: true, data: usual });
  // This promise never settles, which keeps the first change open while the second switch is
  // clicked.
  const change = vi.spyOn(emailPreferences, 'updatePreferences').mockReturnValue(new Promise(() => {}));
  renderInShell(<EmailPreferencesSection />, [], 'ada');
  for (const name of [/^Support/, /^Offers/]) fireEvent.click(await screen.findByRole('switch', { name }));
  expect(change.mock.calls.map(([, category]) => category)).toEqual(['support_updates', 'marketing_advertising']);
  expect(screen.getByRole('switch', { name: /^Offers/ }).getAttribute('aria-checked')).toBe('true');
});
