import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { BroadcastEndedPanel } from './BroadcastEndedPanel.tsx';

test('a recording for a community that is gone isn’t offered to everybody in its place', async () => {
  const recording = {
    id: 'evening',
    title: 'Kettles',
    state: 'READY',
    progress: null,
    durationMs: 600_000,
    sourceAspectRatio: 16 / 9,
    canClip: true,
    communityName: null,
    communityShareAllowed: false,
    excludedRanges: [],
    audience: 'COMMUNITY',
    allowedAudiences: ['PUBLIC', 'FOLLOWERS', 'COMMUNITY', 'PRIVATE'],
  } as const;
  renderInShell(
    <BroadcastEndedPanel
      recording={recording}
      peakViewers={null}
      onSaveAudience={vi.fn()}
      onWatch={vi.fn()}
      onRetry={vi.fn()}
    />,
  );
  expect(await screen.findByRole('button', { name: 'Add to profile' })).toHaveProperty('disabled', true);
  expect(screen.queryByRole('radio', { checked: true })).toBeNull();
});
