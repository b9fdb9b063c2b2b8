import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingMediaStage } from './MeetingMediaStage.tsx';

const contextOf = (roomMode: string) => ({ roomMode }) as unknown as MeetingSessionSnapshot['context'];

test('a view that a meeting no longer has is nobody’s choice any more, and each is named', () => {
  const meeting = createStore<MeetingSessionSnapshot>({ ...idleMeeting, context: contextOf('stage') });
  const { shell } = renderInShell(<MeetingMediaStage />, [
    { name: 'meeting', provides: [standIn(meetingSession, meeting)] },
  ]);
  const view = shell.use(meetingScreen);
  act(() => view.setLayout('stage'));
  screen.getByRole('region', { name: 'Stage and audience' });
  act(() => meeting.set({ ...idleMeeting, context: contextOf('meeting') }));
  expect(view.getSnapshot().layout).toBe('auto');
  screen.getByRole('region', { name: 'Voice lounge' });
});

test('whose screen somebody has pinned counts until nobody shows one any more', () => {
  const waitingScreens = ['ben', 'cem'].map(name => ({ id: name, participantIdentity: name, participantName: name }));
  const meeting = createStore<MeetingSessionSnapshot>({ ...idleMeeting, waitingScreens });
  const { shell } = renderInShell(<MeetingMediaStage />, [
    { name: 'meeting', provides: [standIn(meetingSession, meeting)] },
  ]);
  const view = shell.use(meetingScreen);
  act(() => view.showScreenOf('ben'));
  act(() => meeting.set({ ...idleMeeting, waitingScreens: waitingScreens.slice(1) }));
  expect(view.getSnapshot().sharerIdentity).toBe('ben');
  act(() => meeting.set(idleMeeting));
  expect(view.getSnapshot().sharerIdentity).toBeNull();
});
