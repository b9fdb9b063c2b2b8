import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { StartRefusal } from './StartRefusal.tsx';

test.each([
  ['FEATURE_PAUSED', /temporarily unavailable while Corvela operators resolve an issue/],
  ['RATE_LIMITED', /Wait a moment/],
  ['GO_LIVE_FAILED', /Check your connection/],
  ['LIVE_SHARE_CONFLICT', /already running/],
])('whoever can’t go live because of %s reads what it is', (code, words) => {
  renderInShell(<StartRefusal error={{ code }} />);
  expect(screen.getByRole('alert').textContent).toMatch(words);
});
