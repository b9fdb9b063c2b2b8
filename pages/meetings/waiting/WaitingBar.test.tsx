import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { sidebarFoot } from '#shell/frame/framePlaces.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { feature } from '../meetings.feature.ts';
import { idleMeeting, type MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';

test('whoever waits at the door of a meeting and reads something else finds back to it', async () => {
  const meeting = createStore<MeetingSessionSnapshot>({ ...idleMeeting, context: { roomTitle: 'Weekly' } as never });
  const provides = [standIn(meetingSession, { ...meeting, start: () => () => {} })];
  const content = <SlotPlace slot={sidebarFoot} props={{ compact: false }} />;
  const { shell } = renderInShell(content, [{ ...feature, provides }]);
  const findDoor = () => screen.queryByRole('button', { name: /Weekly/ });
  expect(findDoor()).toBeNull();
  act(() => meeting.update(now => ({ ...now, phase: 'waiting' })));
  fireEvent.click(await screen.findByRole('button', { name: /Weekly/ }));
  expect(shell.navigation.getSnapshot().view).toBe('meeting');
  await expect.poll(findDoor).toBeNull();
});
