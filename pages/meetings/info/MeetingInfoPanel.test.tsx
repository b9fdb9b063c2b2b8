import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { meetingChatService } from '../chat/meetingChatService.ts';
import { meetingInviteService } from '../invitations/meetingInviteService.ts';
import { readJoinPreview } from '../invitations/meetingJoinPreview.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { capabilitiesForRole } from '../model/roles.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingInfoPanel } from './MeetingInfoPanel.tsx';

test('a host plans no meeting anew while the next one can’t be read', async () => {
  const context = {
    communityId: 'town',
    roomId: 'board',
    sessionId: 'one',
    communityName: 'Town',
    roomTitle: 'Board',
  } as MeetingSessionSnapshot['context'];
  const meeting = createStore({ ...idleMeeting, context, capabilities: capabilitiesForRole('host') });
  vi.spyOn(meetingChatService, 'resolve').mockResolvedValue(failure('MEETING_CHAT_CONTEXT_MISSING'));
  vi.spyOn(meetingInviteService, 'listInvites').mockResolvedValue({ ok: true, data: [] });
  const look = vi
    .spyOn(meetingInviteService, 'getJoinPreview')
    .mockResolvedValue(failure('MEETING_JOIN_PREVIEW_FAILED'));
  const show = () =>
    renderInShell(<MeetingInfoPanel />, [{ name: 'meeting', provides: [standIn(meetingSession, meeting)] }]);
  const { unmount } = show();
  await screen.findByRole('button', { name: 'Copy invitation' });
  expect(screen.queryByRole('button', { name: 'Plan it' })).toBeNull();
  unmount();
  look.mockResolvedValue({ ok: true, data: readJoinPreview({ canJoin: true, sessionId: 'one' })! });
  show();
  await screen.findByRole('button', { name: 'Plan it' });
});
