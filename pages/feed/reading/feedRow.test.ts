import { expect, test } from 'vitest';
import { toFeedItem } from './feedRow.ts';

const place = { community_id: 'c', channel_id: 'g', author_id: 'a', created_at: '2030-01-01T12:00:00Z' };
const message = { ...place, id: 'm', body: 'Look', edited_at: null, deleted_at: null };
const row = {
  ...place,
  message_id: 'm',
  source: 'following',
  title: null,
  is_unread: false,
  is_saved: false,
  mentioned_user_ids: null,
  commenter_ids: null,
  comment_preview: null,
  reactions: null,
  attachments: null,
  view_count: 0,
  comment_count: 0,
  popularity_score: 0,
};

test('a post that the backend tells little of is shown all the same', () => {
  expect(toFeedItem(row, message)).toMatchObject({
    body: 'Look',
    mentionedUserIds: [],
    commenterIds: [],
    commentPreview: [],
    reactions: [],
    attachments: [],
  });
});

test.each([
  ['without its text', { body: null }],
  ['that was written at no time', { created_at: 'soon' }],
  ['that was changed at no time', { edited_at: 'later' }],
])('a message %s is left out, and the others stand', (_, broken) => {
  expect(toFeedItem(row, { ...message, ...(broken as object) })).toBeUndefined();
});

test('what people say and feel below a post stands in one order, and what isn’t whole stands nowhere', () => {
  const say = (id: string, minute: number, body: unknown = id) => ({
    id,
    author_id: 'a',
    body,
    created_at: `2030-01-01T12:0${minute}:00Z`,
  });
  const long = 'So '.repeat(100);
  const comment_preview = [say('first', 1, long), say('', 4), say('deleted', 3, null), say('last', 2), 'broken'];
  const feel = (emoji: unknown, count: unknown) => ({ emoji, count, reacted_by_current_user: false });
  const reactions = [feel('🙂', 1), feel('🔥', 2), feel('👍', 0), feel(null, 3), null];
  const item = toFeedItem({ ...row, comment_preview, reactions, view_count: null }, message)!;
  expect(item.commentPreview.map(({ body }) => body)).toEqual(['last', long]);
  expect(item.reactions.map(({ emoji }) => emoji)).toEqual(['🔥', '🙂']);
  expect(item.viewCount).toBe(0);
});

test('files of a post are told apart by their MIME type, in either spelling', () => {
  const attachments = [
    { id: '1', storage_path: 'a/cat', mime_type: 'image/webp', file_name: 'cat', scan_status: 'clean' },
    { id: '2', url: 'https://files.example/dog', mimeType: 'video/mp4', alt: 'dog', scan_status: 'clean' },
    { id: '3', storagePath: 'a/bird', scan_status: 'skipped_development' },
    { id: '4', storage_path: 'a/letter', mime_type: 'application/pdf', scan_status: 'clean' },
    { id: '5', storage_path: 'a/virus', mime_type: 'image/webp', scan_status: 'blocked' },
    { id: '1', storage_path: 'a/again', mime_type: 'image/webp', scan_status: 'clean' },
  ];
  expect(toFeedItem({ ...row, attachments }, message)?.attachments).toMatchObject([
    { type: 'image', storagePath: 'a/cat', alt: 'cat' },
    { type: 'video', publicUrl: 'https://files.example/dog', alt: 'dog' },
    { type: 'image', storagePath: 'a/bird' },
  ]);
});
