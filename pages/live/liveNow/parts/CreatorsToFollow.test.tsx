import { screen } from '@testing-library/react';
import { test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import type { RecommendedPublisher } from '#creator/directory/liveNowRecords.ts';
import { publisherLiveNowService } from '#creator/directory/publisherLiveNowService.ts';
import { followedUsers } from '#people/relations/followedUsers.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { CreatorsToFollow } from './CreatorsToFollow.tsx';

test('whoever follows the first dozen of creators is shown others', async () => {
  const all = Array.from({ length: 13 }, (_, at) => ({ userId: `${at}`, displayName: `Creator ${at}`, username: '' }));
  vi.spyOn(publisherLiveNowService, 'listRecommendedPublishers').mockImplementation(async (most = 12) => {
    return { ok: true, data: all.slice(0, most) as unknown as RecommendedPublisher[] };
  });
  const followed = createStore(all.slice(0, 12).map(({ userId }) => userId));
  renderInShell(<CreatorsToFollow onShowAll={() => {}} />, [
    { name: 'people', provides: [standIn(followedUsers, followed)] },
  ]);
  await screen.findByText('Creator 12');
});
