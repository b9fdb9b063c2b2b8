import { afterEach, expect, test, vi } from 'vitest';
import { realtimeTopics } from '#core/realtime/realtimeTopics.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { followTyping } from './followTyping.ts';

const world = openSmallWorld();
afterEach(() => void vi.useRealTimers());

const topic = realtimeTopics.typing(small.community, small.general);
const follow = (name: 'ada' | 'ben') =>
  followTyping(world[name], { topic, userId: smallPeople[name].id, getDisplayName: () => name });

test('the others in a channel see who is typing, until they stop, leave or fall silent', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'], now: Date.now() });
  const ben = follow('ben');
  let ada = follow('ada');
  const seen = (...ids: string[]) => vi.waitFor(() => expect(ben.getSnapshot()).toEqual(ids));
  const type = () =>
    vi.waitFor(() => {
      ada.sendTypingStart();
      expect(ben.getSnapshot()).toEqual([smallPeople.ada.id]);
    }, 3_000);

  await type();
  ada.sendTypingStop();
  await seen();
  await type();
  ada.leave();
  await seen();
  ada = follow('ada');
  await type();
  expect(ada.getSnapshot()).toEqual([]);
  vi.advanceTimersByTime(7_500);
  await seen();
  ada.leave();
  ben.leave();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
});
