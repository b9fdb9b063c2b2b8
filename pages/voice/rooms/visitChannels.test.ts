import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { openVisitChannels } from './visitChannels.ts';

const world = openSmallWorld();

test('members tell each other of visits, also of one before they were connected, and nobody else hears it', async () => {
  const follow = (name: 'ada' | 'ben' | 'cem') => {
    const onVisit = vi.fn();
    return { onVisit, ...openVisitChannels(world[name], createStore([small.community]), onVisit) };
  };
  const [ben, cem] = [follow('ben'), follow('cem')];
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  const ada = follow('ada');
  ada.tell(small.community);
  await vi.waitFor(() => expect(ben.onVisit).toHaveBeenCalledExactlyOnceWith(small.community));
  ben.tell(small.community);
  await vi.waitFor(() => expect(ada.onVisit).toHaveBeenCalledOnce());
  expect(cem.onVisit).not.toHaveBeenCalled();
  for (const { stop } of [ada, ben, cem]) stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});
