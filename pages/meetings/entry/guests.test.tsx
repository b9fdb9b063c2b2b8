import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as attentions from '#shell/attention/attention.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { cameraCheck } from '#voice/devices/cameraCheck.ts';
import { writeArrivalPreferences } from './arrivalPreferences.ts';
import { meetingInviteNavigationService } from './meetingInviteNavigationService.ts';
import { MeetingPreJoinView } from './parts/MeetingPreJoinView.tsx';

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
  hasAudience: false,
  scheduledFor: null,
  scheduledEndAt: null,
};

test.each([
  ['speaks', { isGuest: false, listens: false }, 5, /others see your picture/],
  ['may have to listen', { isGuest: false, listens: false, hasAudience: true }, 5, /after the host invites them/],
  ['talks where nobody is seen', { isGuest: false, listens: false, mode: 'voice' as const }, 3, /without cameras/],
  ['is a guest', { isGuest: true, listens: true }, 1, /come as a guest/],
  ['listens to a stage', { isGuest: false, listens: true }, 1, /“Request to speak”/],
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

test.each([
  [false, 1],
  [true, 0],
])(
  'the camera shows people to themselves, but not where they have left before the door opened (%s)',
  (isLeft, begun) => {
    const attention = attentions.createAttention();
    const create = vi.spyOn(attentions, 'createAttention').mockReturnValue({
      ...attention,
      getSnapshot: () => ({ isWindowFocused: true, isLeft, shown: new Map() }),
    });
    const start = vi.spyOn(cameraCheck, 'startCameraPreview').mockResolvedValue(undefined as never);
    writeArrivalPreferences('linus', { joinMuted: true, joinCameraOff: false });
    renderInShell(<MeetingPreJoinView preview={{ ...preview, isGuest: false, listens: false }} />);
    expect(start).toHaveBeenCalledTimes(begun);
    for (const spy of [create, start]) spy.mockRestore();
  },
);

test('whoever comes after somebody else at a computer is neither heard nor seen by that person’s choice', () => {
  writeArrivalPreferences('ada', { joinMuted: false, joinCameraOff: false });
  const areQuiet = () => screen.getAllByRole<HTMLInputElement>('checkbox').map(({ checked }) => checked);
  const content = <MeetingPreJoinView preview={{ ...preview, isGuest: false, listens: false }} />;
  const ada = renderInShell(content, [], 'ada');
  expect(areQuiet()).toEqual([false, false]);
  ada.unmount();
  renderInShell(content, [], 'ben');
  expect(areQuiet()).toEqual([true, true]);
});

test('nobody is told that they are silent who is on their way in to be heard', () => {
  const content = <MeetingPreJoinView preview={{ ...preview, isGuest: false, listens: false }} />;
  const { shell } = renderInShell(content, [], 'ada');
  vi.spyOn(shell.use(meetingInviteNavigationService), 'join').mockReturnValue(new Promise(() => {}));
  fireEvent.click(screen.getByRole('button', { name: 'Join meeting' }));
  const choices = screen.getAllByRole<HTMLInputElement>('checkbox');
  expect(choices.map(({ disabled }) => disabled)).toEqual([true, true]);
});
