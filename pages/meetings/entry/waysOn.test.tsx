import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import * as ways from '#communities/opening/followIntoCommunity.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { type MeetingChatContext, meetingChatService } from '../chat/meetingChatService.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { JoinBarrier } from './parts/JoinBarrier.tsx';
import { MeetingStatusSurface } from './parts/MeetingStatusSurface.tsx';

test('whoever isn’t a member of the community that meets is led to it', () => {
  const follow = vi.spyOn(ways, 'followIntoCommunity').mockResolvedValue(true);
  const preview = { canJoin: false, barrier: 'MEMBERSHIP_REQUIRED' } as const;
  renderInShell(<JoinBarrier reason={{ step: 'barred', communityId: 'town', roomId: 'weekly', preview }} />);
  fireEvent.click(screen.getByRole('button', { name: 'Go to community' }));
  expect(follow).toHaveBeenCalledWith(expect.anything(), { type: 'community', communityId: 'town' });
  follow.mockRestore();
});

test.each([
  ['failed', 'MEETING_RECONNECT_FAILED', 'VOICE_CONNECTION_FAILED', /could not reconnect after several attempts/],
  ['failed', 'MEETING_CONNECTION_FAILED', 'VOICE_CONNECTION_FAILED', /^Could not connect to the meeting/],
  ['failed', 'MEETING_TOKEN_UNAVAILABLE', 'MEETING_TOKEN_FAILED', /could not authorize this meeting connection/],
  ['failed', 'MEETING_TOKEN_UNAVAILABLE', 'PERMISSION_DENIED', /could not authorize this meeting connection/],
  ['failed', 'MEETING_TOKEN_UNAVAILABLE', 'NETWORK', /^Check your connection/],
  ['ended', 'MEETING_PERMISSION_DENIED', 'VOICE_ACCESS_REVOKED', /^A meeting host removed this participant/],
  ['failed', 'MEETING_ADMISSION_DENIED', 'host_denied', 'The host denied this meeting request.'],
] as const)('whoever is out of a meeting (%s) by %s, %s, reads why', (phase, code, providerCode, words) => {
  const meeting = createStore({ ...idleMeeting, phase, error: { code, providerCode, recoverable: true } });
  renderInShell(<MeetingStatusSurface />, [{ name: 'meeting', provides: [standIn(meetingSession, meeting)] }]);
  screen.getByText(words);
});

test.each<[string, ServiceResult<MeetingChatContext>, number]>([
  ['with a chat', { ok: true, data: { channelId: 'general' } as MeetingChatContext }, 1],
  ['without one', failure('MEETING_CHAT_CONTEXT_MISSING'), 0],
])('after a meeting %s people are led only to what is there', async (_, chat, offered) => {
  const resolve = vi.spyOn(meetingChatService, 'resolve').mockResolvedValue(chat);
  const context = { communityId: 'town', roomId: 'weekly', sessionId: 'one' } as MeetingSessionSnapshot['context'];
  const meeting = createStore<MeetingSessionSnapshot>({ ...idleMeeting, phase: 'ended', context });
  const provides = [
    standIn(meetingSession, { ...meeting, start: () => () => {} }),
    standIn(communityStore, createStore([sampleCommunity({ id: 'town' })])),
  ];
  renderInShell(<MeetingStatusSurface />, [{ name: 'meeting', provides }]);
  await vi.waitFor(() => expect(resolve).toHaveBeenCalled());
  await expect.poll(() => screen.queryAllByRole('button', { name: 'Open chat' }).length).toBe(offered);
  resolve.mockRestore();
});
