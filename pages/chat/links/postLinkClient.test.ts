/*
 * Checks how message links and share paths are resolved, partly against a small sample world and
 * partly against made-up answers. A message is sent before the tests run, and its id is kept in a
 * shared place that the later cases read. The world shows what a member and an outsider get. The
 * made-up backend lets a test alter one field of a complete answer and see whether the client
 * refuses the answer, drops the field or keeps it.
 */
import type { SupabaseClient } from '@supabase/supabase-js';
import { beforeAll, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { buildMessageDeepLink } from '#shell/links/postLinkTarget.ts';
import { createPostLinkClient } from './postLinkClient.ts';

const world = openSmallWorld();
/**
 * The message id stays empty until the setup has sent the message, so whatever needs it must read
 * it inside a test or a function, not while the file loads.
 */
const place = { communityId: small.community, channelId: small.general, messageId: '' };

beforeAll(async () => {
  const args = { target_community_id: small.community, target_channel_id: small.general, message_body: 'Cake at four' };
  const { data } = await world.ada.rpc('send_text_message_idempotent', args);
  place.messageId = data[0].id;
});

/** A backend that signs every path it is given. */
function answering(answer: object | string): SupabaseClient {
  // Can be awaited directly or after abortSignal, which hands back the same promise. The client
  // uses the first way without a signal and the second with one.
  const request = Object.assign(Promise.resolve({ data: answer, error: null }), { abortSignal: () => request });
  const from = (bucket: string) => {
    const files = world.ben.storage.from(bucket);
    // Turns the public address into one of the signed form. signMedia checks the origin, the way
    // and the bucket of what it gets, so an invented address would come back as null.
    const addressOf = (path: string) => files.getPublicUrl(path).data.publicUrl.replace('/public/', '/sign/');
    return {
      getPublicUrl: (path: string) => files.getPublicUrl(path),
      createSignedUrl: async (path: string) => ({ data: { signedUrl: addressOf(path) } }),
    };
  };
  return { rpc: () => request, storage: { from } } as unknown as SupabaseClient;
}

/**
 * Built anew at each call, because the spread copies the message id as it is at that moment. A
 * constant would keep the empty one.
 */
const post = () => ({
  classification: 'POST',
  ...place,
  communityName: 'Small world',
  channelName: 'general',
  excerpt: 'Cake at four',
  createdAt: '2030-01-01T12:00:00Z',
});

test('tells what a message link is about', async () => {
  const client = createPostLinkClient(sampleBackend(world.ben));
  expect(await client.resolvePostLink(place)).toMatchObject({
    classification: 'POST',
    excerpt: 'Cake at four',
    authorName: 'Ada',
    canonicalUrl: `https://corvela.example/c/small-world/posts/${place.messageId}`,
    avatarUrl: null,
  });
  expect(await createPostLinkClient(sampleBackend(world.nobody)).resolvePostLink(place)).toEqual({
    classification: 'UNAVAILABLE',
  });
  expect(await client.resolveCanonicalPostUrl(place.communityId, place.channelId, place.messageId)).toBe(
    `https://corvela.example/c/small-world/posts/${place.messageId}`,
  );
  // Who isn't a member reads nothing there, so the link names the place itself.
  const hidden = { ...place, messageId: crypto.randomUUID() };
  expect(await client.resolveCanonicalPostUrl(hidden.communityId, hidden.channelId, hidden.messageId)).toBe(
    buildMessageDeepLink(hidden),
  );
  const stopped = AbortSignal.abort();
  // The signal has ended before the question is asked, and the caller still gets an ordinary
  // result rather than a rejection.
  expect(await client.resolvePostLink(place, { signal: stopped })).toEqual({ classification: 'UNAVAILABLE' });
});

// The rows are built before the setup runs, so each change is a function that is called within the
// test, once the message id is known.
test.each([
  ['an answer about another message', () => ({ messageId: small.general }), { classification: 'UNAVAILABLE' }],
  ['a channel without an id', () => ({ channelId: 'general' }), { classification: 'UNAVAILABLE' }],
  [
    'a public address',
    () => ({ canonicalPath: `/c/small-world/posts/${place.messageId}` }),
    { canonicalUrl: expect.stringContaining('/c/small-world/posts/') },
  ],
  [
    'the address of another message',
    () => ({ canonicalPath: `/c/small-world/posts/${small.general}` }),
    { canonicalUrl: null },
  ],
  [
    'a picture',
    () => ({ imagePath: 'a/b.png' }),
    { imageUrl: expect.stringMatching(/sign.message-attachments.a.b\.png$/) },
  ],
  ['a path that leaves its folder', () => ({ imagePath: 'a/../b.png' }), { imageUrl: null }],
])('checks %s', async (_, changes, shown) => {
  const client = createPostLinkClient(sampleBackend(answering({ ...post(), ...changes() })));
  expect(await client.resolvePostLink(place, { images: true })).toMatchObject(shown);
});

test('what one person asked for isn’t shown to the next', async () => {
  const backend = sampleBackend(answering(post()));
  const answer = createPostLinkClient(backend).resolvePostLink(place);
  // The client notes whose answer it awaits before its first wait. Changing the subject here,
  // after the call but before the reply is read, makes the finished answer count as somebody
  // else's.
  backend.requests.setSubject('the next');
  expect(await answer).toEqual({ classification: 'UNAVAILABLE' });
});

const { id } = smallPeople.ada;
// A refused path gives the fallback: "/c/ab" has two characters where three are needed, and a
// clip's path must hold the very id that was asked about, which small.general is not.
test.each([
  ['profile', '/@ada', 'https://corvela.example/@ada'],
  ['profile', '/@ada/../settings', 'fallback'],
  ['community', '/c/ab', 'fallback'],
  ['community', '/c/small-world', 'https://corvela.example/c/small-world'],
  ['clip', `/clip/${small.general}`, 'fallback'],
  ['clip', `/clip/${id}`, `https://corvela.example/clip/${id}`],
] as const)('a %s is shared by %s as %s', async (kind, path, shared) => {
  const client = createPostLinkClient(sampleBackend(answering(path)));
  expect(await client.resolvePublicSharePath(kind, id, 'fallback')).toBe(shared);
});
