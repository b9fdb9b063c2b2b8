import { expect, test } from 'vitest';
import { writeIncomingCallDocument } from './incomingCallDocument.ts';

test.each([
  ['ada', 'A'],
  [' Ada King  of lovelace ', 'AL'],
  ['🚀 <b>', '🚀&lt;'],
  [' ', '?'],
])('without a picture, "%s" is shown as %s', (callerDisplayName, initials) => {
  const address = writeIncomingCallDocument({
    callerDisplayName,
    callType: 'voice',
    avatarDataUrl: 'https://a.example/',
  });
  expect(decodeURIComponent(address)).toContain(`<div class="picture">${initials}</div>`);
});
