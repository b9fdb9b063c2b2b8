import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { failure } from '#core/values/serviceResult.ts';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { MeetingPreJoinView } from './parts/MeetingPreJoinView.tsx';
import { type WayIn, type WayInState, wayIn } from './wayIn.ts';

const preview = {
  canJoin: true as const,
  mode: 'meeting' as const,
  joinPolicy: 'members' as const,
  sessionId: 'one',
  communityName: 'Small world',
  channelId: '',
  roomTitle: 'Weekly',
  hostName: 'Ada',
  hasWaitingRoom: false,
  hasToWait: false,
  isGoingOn: false,
  scheduledFor: null,
  scheduledEndAt: null,
};

test.each([
  ['speaks', { isGuest: false, listens: false }, 5, /others see your picture/],
  ['is a guest', { isGuest: true, listens: true }, 1, /come as a guest/],
  ['listens to a stage', { isGuest: false, listens: true }, 1, /“Ask to speak”/],
])('whoever %s chooses only what they can use, and learns how to be heard', (_, person, offered, hint) => {
  renderInShell(<MeetingPreJoinView preview={{ ...preview, ...person }} />);
  const controls = [...screen.queryAllByRole('combobox'), ...screen.queryAllByRole('checkbox')];
  expect(controls).toHaveLength(offered);
  screen.getByText(hint);
});

test.each([
  [true, 0],
  [false, 1],
])('while people meet (%s), nobody is told that they are early for the next time', (isGoingOn, told) => {
  const scheduledFor = new Date(Date.now() + 7 * 24 * 3_600_000).toISOString();
  renderInShell(
    <MeetingPreJoinView preview={{ ...preview, isGuest: false, listens: false, isGoingOn, scheduledFor }} />,
  );
  expect(screen.queryAllByText(/Starts /)).toHaveLength(told);
});

test('whoever comes to a meeting that has just ended is led to the next one there', async () => {
  const retry = vi.fn();
  const way: WayIn = {
    ...createStore<WayInState>({ step: 'none' }),
    retry,
    open: vi.fn(),
    dismiss: vi.fn(),
    join: async () => failure('MEETING_ENDED'),
  };
  const person = { isGuest: false, listens: false };
  renderInShell(<MeetingPreJoinView preview={{ ...preview, ...person }} />, [
    { name: 'way', provides: [provide(wayIn, way)] },
  ]);
  fireEvent.click(screen.getByRole('button', { name: 'Join meeting' }));
  await vi.waitFor(() => expect(retry).toHaveBeenCalled());
});
