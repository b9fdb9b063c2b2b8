/*
 * Runs the external link service once with a desktop host and once with only `window.open`, then
 * checks which addresses count as pages of the account site. `window` is stubbed within each test,
 * because the service looks for its host at every call.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { accountCenterLinks, isSafeAccountLink } from './accountCenterLinks.ts';
import { externalLinkService } from './externalLinkService.ts';

afterEach(() => vi.unstubAllGlobals());

/**
 * Answers as the host does: a cancelled opening is an answer with an error, not a rejection.
 */
const openUrl = vi.fn(async (url: string) =>
  url.includes('cancelled') ? { ok: false, error: 'EXTERNAL_URL_CANCELLED' } : { ok: true },
);

test.each([
  ['https://example.org', {}, { ok: true }],
  ['https://example.org/cancelled', {}, { ok: false, reason: 'EXTERNAL_URL_CANCELLED' }],
  ['https://example.org', { isCurrent: () => false }, { ok: false, reason: 'EXTERNAL_URL_CANCELLED' }],
  ['javascript:alert(1)', {}, { ok: false, reason: 'UNSAFE_EXTERNAL_URL' }],
])('with a host, opening %s answers %o', async (url, options, expected) => {
  vi.stubGlobal('window', { zuvanDesktop: { externalLinks: { openUrl } } });
  expect(await externalLinkService.openExternalUrl(url, options)).toEqual(expected);
});

test('without a host, the page that opens cannot reach back', async () => {
  // The opener starts as an object, so that `toBeNull` proves it was cleared.
  const tab = { opener: {}, location: { replace: vi.fn() } };
  vi.stubGlobal('window', { open: () => tab });
  expect(await externalLinkService.openExternalUrl('https://example.org/')).toEqual({ ok: true });
  expect(tab.opener).toBeNull();
  expect(tab.location.replace).toHaveBeenCalledWith('https://example.org/');
  // Browsers answer null when they block a window.
  vi.stubGlobal('window', { open: () => null });
  expect(await externalLinkService.openExternalUrl('https://example.org/')).toMatchObject({ ok: false });
});

// Beginning with a known name isn't enough for a host, and an address without one fails too.
test.each([
  [accountCenterLinks.billingForLocale('de', true), true],
  ['https://corvela.example.evil.example/account/email', false],
  ['https://corvela.example/account/email', false],
  ['account/email', false],
])('%s is a page of the account site: %s', (address, expected) => expect(isSafeAccountLink(address)).toBe(expected));
