import { expect, test } from 'vitest';
import type { OutgoingVoiceCall } from './callInvitations.ts';
import { outgoingCallOverlayModel } from './outgoingCallOverlayModel.ts';
import { voiceCallOverlayCopy } from './voiceCallOverlayCopy.ts';

const call = {
  inviteId: 'i',
  createdAt: '',
  expiresAt: '',
  target: { id: 'ada', name: 'Ada' },
  room: { kind: 'community', communityId: 'c', channelId: 'v', communityName: 'Choir', channelName: 'Altos' },
} as const;

test.each<[OutgoingVoiceCall['status'], string | undefined, string, string]>([
  ['ringing', undefined, 'Ringing', 'Choir · Altos'],
  ['accepted', undefined, 'Connected', 'Choir · Altos'],
  ['declined', undefined, 'Declined', 'Choir · Altos'],
  ['timeout', undefined, 'No answer', 'They didn’t pick up'],
  ['failed', ' ', 'Couldn’t connect', 'Try again in a moment'],
  ['failed', 'Not now', 'Couldn’t connect', 'Not now'],
])('%s (%s): %s, %s', (status, failureMessage, word, secondary) => {
  const shown = outgoingCallOverlayModel({ ...call, status, failureMessage }, voiceCallOverlayCopy('en'), 'Connected');
  expect(shown).toEqual({ status: word, name: 'Ada', secondary });
});
