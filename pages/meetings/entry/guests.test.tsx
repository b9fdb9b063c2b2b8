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
  [false, 5],
  [true, 1],
])('whoever comes as a guest (%s) chooses only what they can use', (isGuest, offered) => {
  renderInShell(<PreJoinView preview={{ ...preview, isGuest }} />);
  const controls = [...screen.queryAllByRole('combobox'), ...screen.queryAllByRole('checkbox')];
  expect(controls).toHaveLength(offered);
});
