import { expect, test } from 'vitest';
import { withFrameAncestors } from './frameAncestors.ts';

test.each([
  [{ a: 'b' }, { a: 'b', 'Content-Security-Policy': ["frame-ancestors 'none'"] }],
  [{ 'content-security-policy': [] }, { 'content-security-policy': ["frame-ancestors 'none'"] }],
  [
    { 'CONTENT-security-policy': ["img-src 'self'", "frame-ancestors 'self'"] },
    { 'CONTENT-security-policy': ["img-src 'self'; frame-ancestors 'none'", "frame-ancestors 'self'"] },
  ],
])('%j becomes %j', (headers, expected) => {
  expect(withFrameAncestors(headers)).toEqual(expected);
});
