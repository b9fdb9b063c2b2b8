/*
 * Runs the rewriting on a small page with one policy, once as it should succeed and once for each
 * refusal.
 */
import { expect, test } from 'vitest';
import { rewriteIndexCsp } from './rewriteIndexCsp.ts';

const origin = 'http://127.0.0.1:55421';
/**
 * Apostrophes are encoded as in an attribute. The quote in the paragraph lies outside the policy
 * and has to survive untouched.
 */
const page = (policy: string) =>
  `<head><meta http-equiv="Content-Security-Policy" content="${policy.replaceAll("'", '&#39;')}" /><p>"</p></head>`;
const policy =
  "default-src 'self'; script-src 'self' https://a.example; img-src 'self' data: https://b.example; " +
  "connect-src 'self' https://b.example wss://b.example ws://localhost:1; media-src blob:; upgrade-insecure-requests";

test('lets the page reach the local backend only', () => {
  expect(rewriteIndexCsp(page(policy), origin)).toEqual({
    ok: true,
    code: 'CSP_LOOPBACK_SCOPED',
    html: page(
      `default-src 'self'; script-src 'self'; img-src 'self' data: ${origin}; ` +
        `connect-src 'self' ws://localhost:1 ${origin} ws://127.0.0.1:55421; media-src blob: ${origin}`,
    ),
  });
});

// The first row differs from the accepted origin only in https. Renaming a directive to x makes it
// missing, and the star sits in default-src, whose sources are not filtered.
test.each([
  ['REMOTE_FORBIDDEN', page(policy), 'https://127.0.0.1:55421'],
  ['CSP_META_MISSING', '<head></head>', origin],
  ['CSP_CONNECT_MISSING', page(policy.replace('connect-src', 'x')), origin],
  ['CSP_IMG_MISSING', page(policy.replace('img-src', 'x')), origin],
  ['CSP_MEDIA_MISSING', page(policy.replace('media-src', 'x')), origin],
  ['CSP_WILDCARD', page(policy.replace("default-src 'self'", 'default-src *')), origin],
])('refuses with %s and leaves the page alone', (code, html, target) => {
  expect(rewriteIndexCsp(html, target)).toEqual({ ok: false, code, html });
});
