import { expect, test } from 'vitest';
import { readCaptionStatus } from './captionStatus.ts';

const nothing = { configured: false, status: 'unavailable', language: 'en', consentRequired: false };

test.each([
  [{ status: 'live' }, false, { ...nothing, pendingConsentCount: 0, canStart: false, consentDecision: null }],
  [{ configured: 'true', language: 'xx', consentRequired: 1, pendingConsentCount: -3 }, true, { canStart: true }],
  [{ status: 'active', language: 'tr', pendingConsentCount: '7' }, false, { pendingConsentCount: 7, language: 'tr' }],
  [{ pendingConsentCount: -3, consentDecision: 'perhaps' }, false, { pendingConsentCount: 0, consentDecision: null }],
  [{ canStart: false, errorCode: 'QUOTA' }, true, { canStart: true, hasFailed: true }],
])('%o is read', (reply, couldStart, read) => {
  expect(readCaptionStatus(reply, couldStart)).toMatchObject(read);
  expect(readCaptionStatus([reply], couldStart)).toBeUndefined();
});
