import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createThreadCounts } from './threadCounts.ts';

const world = openSmallWorld({ agreed: true });

test('replies are found and counted where the backend doesn’t tell of threads', async () => {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const say = async (message_body: string) => {
    const [message] = (await call(world.ada, 'send_text_message_idempotent', { ...place, message_body })) as [
      { id: string },
    ];
    return message.id;
  };
  const [asked, alone] = [await say('Who has a ladder?'), await say('Good morning')];
  const thread = (await call(world.ada, 'open_or_create_thread', {
    ...place,
    target_parent_message_id: asked,
    thread_name: 'Ladder',
  })) as { id: string };
  for (const [name, message_body] of [
    ['dora', 'I have'],
    ['ada', 'Thank you'],
  ] as const) {
    const target_client_message_id = crypto.randomUUID();
    await call(world[name], 'send_thread_message', {
      target_thread_id: thread.id,
      message_body,
      target_client_message_id,
    });
  }
  const addThreads = createThreadCounts({ ...sampleBackend(world.ben), opened: { list: () => new Map() } });
  const nothing = { found: new Map(), isWhole: true };
  const { found } = await addThreads([asked, alone], nothing);
  const authorIds = [smallPeople.ada.id, smallPeople.dora.id];
  expect([...found]).toEqual([
    [asked, { thread: { replyCount: 2, unreadCount: 2, lastReplyAt: expect.any(String), authorIds } }],
  ]);

  // A backend may not say which message a reply answers.
  const remembering = createThreadCounts({
    ...sampleBackend(world.ben),
    opened: { list: () => new Map([[alone, thread.id]]) },
  });
  expect((await remembering([alone], nothing)).found.get(alone)?.thread?.replyCount).toBe(2);
});
