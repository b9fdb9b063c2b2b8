import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { PreJoinView } from './parts/PreJoinView.tsx';

const preview = {
  canJoin: true as const,
  mode: 'meeting' as const,
  ...{ sessionId: 'one', communityName: 'Small world', channelId: '', roomTitle: 'Weekly', hostName: 'Ada' },
  ...{ hasToWait: false, scheduledFor: null, scheduledEndAt: null },
};

test.each([
  ['speaks', { isGuest: false, listens: false }, 5, /others see your picture/],
  ['is a guest', { isGuest: true, listens: true }, 1, /come as a guest/],
  ['listens to a stage', { isGuest: false, listens: true }, 1, /“Ask to speak”/],
])('whoever %s chooses only what they can use, and learns how to be heard', (_, person, offered, hint) => {
  renderInShell(<PreJoinView preview={{ ...preview, ...person }} />);
  const controls = [...screen.queryAllByRole('combobox'), ...screen.queryAllByRole('checkbox')];
  expect(controls).toHaveLength(offered);
  screen.getByText(hint);
});
