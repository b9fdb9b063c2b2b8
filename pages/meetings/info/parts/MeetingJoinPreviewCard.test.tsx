import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { MeetingJoinPreviewCard } from './MeetingJoinPreviewCard.tsx';

const context = {
  communityId: 'c',
  communityName: 'Small world',
  channelId: '',
  roomId: 'weekly',
  roomTitle: 'Weekly',
  roomMode: 'meeting',
  sessionId: 'one',
} as const;
const preview = {
  ...context,
  canJoin: true,
  mode: 'meeting',
  joinPolicy: 'members',
  hostName: 'Ada',
  hasWaitingRoom: false,
  hasToWait: false,
  hasAudience: false,
  isGoingOn: true,
  scheduledFor: null,
  scheduledEndAt: null,
} as const;

test.each([
  [true, 0],
  [false, 1],
])('guests, who came by their invitation (%s), don’t read that only members can come', (isGuest, told) => {
  renderInShell(<MeetingJoinPreviewCard context={context} preview={{ ...preview, isGuest, listens: isGuest }} />);
  expect(screen.queryAllByText('Who can come in')).toHaveLength(told);
});

test.each([
  [-10, 'Starts'],
  [10, 'Next meeting'],
])('a time in %i minutes reads as “%s” for those who are inside already', (minutes, label) => {
  const scheduledFor = new Date(Date.now() + minutes * 60_000).toISOString();
  renderInShell(
    <MeetingJoinPreviewCard context={context} preview={{ ...preview, isGuest: false, listens: false, scheduledFor }} />,
  );
  screen.getByText(label);
});
