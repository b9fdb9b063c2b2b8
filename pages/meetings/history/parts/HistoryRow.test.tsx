import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import type { MeetingHistoryItem } from '../meetingHistory.ts';
import { HistoryRow } from './HistoryRow.tsx';

test('a planned meeting leads into its room, unless the person is there already', () => {
  const item = { roomId: 'board', title: 'Board', status: 'upcoming', durationSeconds: null } as MeetingHistoryItem;
  const meeting = createStore<MeetingSessionSnapshot>(idleMeeting);
  renderInShell(<HistoryRow item={item} attendance={undefined} isNamedByDay={false} />, [
    { name: 'meeting', provides: [standIn(meetingSession, meeting)] },
  ]);
  screen.getByRole('button', { name: 'Open' });
  act(() => meeting.set({ ...idleMeeting, insideSince: 1, context: { roomId: 'board' } as never }));
  expect(screen.queryByRole('button')).toBeNull();
});
