import { expect, test } from 'vitest';
import { deviceReadPositions } from '#communities/unread/deviceReadPositions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { markRead } from '../card/feedActions.ts';
import { feature } from '../items/feed.feature.ts';
import { feed } from '../items/feed.ts';
import type { MentionFeedItem } from '../items/mentionFeedItem.ts';

const world = openSmallWorld({ signedIn: 'ben' });

/** A start of the application. */
async function start(userId: string) {
  const shell = createShell({ features: [feature], userId, report: console.error });
  shell.start();
  shell.use(feed).open();
  await expect.poll(() => shell.use(feed).getSnapshot().status).toBe('ready');
  const list = () => shell.use(feed).getSnapshot().items;
  return { shell, list, unread: () => list().map(({ isUnread }) => isUnread) };
}

test('on a backend that remembers no single posts, what was marked as read stays so after a restart', async () => {
  world.trouble.refuse('rpc/mark_feed_item_read_v1', 404, { code: 'PGRST202', message: '' });
  for (const message_body of ['One @ben', 'Two @ben']) {
    const place = { target_community_id: small.community, target_channel_id: small.general };
    await call(world.ada, 'send_text_message_idempotent', { ...place, message_body });
  }
  const before = await start(smallPeople.ben.id);
  expect(before.unread()).toEqual([true, true]);
  await markRead(before.shell, before.list()[0]!);
  expect(before.unread()).toEqual([false, true]);
  await before.shell.stop();
  const after = await start(smallPeople.ben.id);
  expect(after.unread()).toEqual([false, true]);
  const [{ messageId, sequence = 0 }] = after.list() as [MentionFeedItem];
  after.shell.use(deviceReadPositions).keep(small.general, { messageId, sequence });
  // Whoever comes back from the channel finds its posts read.
  after.shell.use(feed).open();
  expect(after.unread()).toEqual([false, false]);
  await after.shell.stop();
});
