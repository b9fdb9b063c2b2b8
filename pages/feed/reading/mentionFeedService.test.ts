import { expect, test } from 'vitest';
import type { MessageExtrasService } from '#chat/messages/messageExtrasService.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { failure } from '#core/values/serviceResult.ts';
import { attachments } from '#local/backend/modules/chat/attachments.ts';
import { messages } from '#local/backend/modules/chat/messages.ts';
import { publish } from '#local/backend/modules/feed/posts.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { createMentionFeedService } from './mentionFeedService.ts';

const world = openSmallWorld({ each: true });
const service = () => createMentionFeedService(sampleBackend(world.ben));

function tell(body: string, minute: number) {
  const place = { community_id: small.community, channel_id: small.general, author_id: smallPeople.ada.id };
  const created_at = new Date(Date.UTC(2030, 0, 1, 12, minute)).toISOString();
  const message = world.db(messages).insert({ ...place, body, sequence: null, created_at });
  publish(world.db, message);
  return message;
}

test('pages follow each other without gaps, and a failed one says so', async () => {
  for (const minute of [1, 2, 3]) tell(`Post ${minute}`, minute);
  const first = dataOf(await service().listPage({ limit: 2 }));
  const next = dataOf(await service().listPage({ limit: 2, cursor: first.nextCursor }));
  expect([...first.items, ...next.items].map(item => item.body)).toEqual(['Post 3', 'Post 2', 'Post 1']);
  expect([first.hasMore, next.hasMore, next.nextCursor]).toEqual([true, false, null]);
  world.trouble.refuse('messages', 500);
  expect(await service().listPage({ limit: 2 })).toMatchObject({ error: { code: 'MENTION_FEED_LOAD_FAILED' } });
});

test('a post says whether its poll and event could be read', async () => {
  tell('Who comes?', 1);
  const read = async (extras: Awaited<ReturnType<MessageExtrasService['list']>>) => {
    const reader = createMentionFeedService(sampleBackend(world.ben), { list: async () => extras });
    return dataOf(await reader.listPage({ limit: 1 })).items[0]?.lacksExtras;
  };
  expect(await read(failure('NETWORK'))).toBe(true);
  expect(await read({ ok: true, data: new Map() })).toBeUndefined();
});

test('a post comes with the pictures that are safe, and not at all once its message is gone', async () => {
  const { id: message_id, author_id: uploader_id } = tell('Look', 1);
  for (const [name, scan_status] of [
    ['cat', 'clean'],
    ['virus', 'blocked'],
    ['late', 'pending'],
  ] as const) {
    const kind = { mime_type: 'image/webp', size_bytes: 1, attachment_type: 'image', status: 'attached' } as const;
    const file = { file_name: name, storage_path: `a/${name}`, scan_status };
    world.db(attachments).insert({ message_id, uploader_id, ...kind, ...file });
  }
  const read = async () => dataOf(await service().listSources({ messageIds: [message_id] }));
  expect((await read()).map(item => item.attachments.map(file => file.alt))).toEqual([['cat']]);
  world.db(messages).update({ id: message_id }, { deleted_at: new Date().toISOString() });
  expect(await read()).toEqual([]);
});
