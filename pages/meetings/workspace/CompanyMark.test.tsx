import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { CompanyMark } from './CompanyMark.tsx';

test('a host who has put the meeting aside sees that somebody asks to speak', () => {
  const meeting = createStore({
    ...idleMeeting,
    insideSince: 1,
    context: { channelId: 'sofa' },
    participants: [{}, {}],
    hands: [{ stageRequestStatus: 'requested' }, { stageRequestStatus: 'none' }],
  } as unknown as MeetingSessionSnapshot);
  const provides = [standIn(meetingSession, meeting)];
  renderInShell(<CompanyMark channelId="sofa" />, [{ name: 'meeting', provides }]);
  screen.getByText('People: 2');
  expect(screen.queryByText(/Raised hands/)).toBeNull();
  const capabilities = { ...idleMeeting.capabilities, canManageParticipants: true };
  act(() => meeting.update(now => ({ ...now, capabilities })));
  screen.getByText('Raised hands: 1');
});
