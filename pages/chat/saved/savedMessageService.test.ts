/*
 * Runs the saved message and bookmark services against a small local backend, with a client for
 * each person. The tests share that one world, so what one of them stores is still there for the
 * next. They cover who sees what, how the cache behaves on success and failure, and how a bookmark
 * changes its collection.
 */
import { expect, test, vi } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { createBookmarkService } from './bookmarkService.ts';
import { createSavedMessageService } from './savedMessageService.ts';

const world = openSmallWorld();

/**
 * Builds a new service on each call, with an empty cache of its own.
 */
const savedBy = (name: 'ada' | 'ben') =>
  createSavedMessageService({ ...sampleBackend(world[name]), userId: smallPeople[name].id });

/**
 * Sends a message as Ada to the general channel and gives back its id, taken from the first row of
 * the answer.
 */
async function say(message_body: string): Promise<string> {
  const place = { target_community_id: small.community, target_channel_id: small.general };
  const sent = await call(world.ada, 'send_text_message_idempotent', { ...place, message_body });
  return (sent as [{ id: string }])[0].id;
}

test('what somebody saves is listed for them alone, the last saved first', async () => {
  const [first, second] = [await say('First'), await say('Second')];
  const saved = savedBy('ben');
  const onChange = vi.fn();
  const leave = saved.subscribe(onChange);
  // The topic has to be joined before anything is saved, or the change could pass before anybody
  // listens.
  await vi.waitFor(() => expect(world.joinedTopics()).toContainEqual(expect.stringContaining('saved-messages:')));
  // The first message is saved twice on purpose; the list further down still holds it once.
  for (const id of [first, second, first]) dataOf(await saved.saveMessage(id));
  await vi.waitFor(() => expect(onChange).toHaveBeenCalled());
  leave();

  const previews = () => saved.cache.getSnapshot()?.map(item => item.preview);
  // Saving leaves the cache alone, so it stays undefined until the first load.
  expect(previews()).toBeUndefined();
  await saved.getSavedMessages();
  expect(previews()?.toSorted()).toEqual(['First', 'Second']);
  expect(dataOf(await savedBy('ada').getSavedMessages())).toEqual([]);
  dataOf(await saved.unsaveMessage(first));
  // No load lies in between: unsaveMessage takes the item out of the cache itself.
  expect(previews()).toEqual(['Second']);
});

test('a list that could not be loaded is not an empty one', async () => {
  const saved = savedBy('ada');
  // Lets the list call answer with status 500 until mend is called.
  const mend = world.trouble.refuse('rpc/list_accessible_saved_messages', 500);
  expect(await saved.getSavedMessages()).toMatchObject({ ok: false });
  expect(saved.cache.getSnapshot()).toBeUndefined();
  mend();
  await saved.getSavedMessages();
  expect(saved.cache.getSnapshot()).toEqual([]);
});

test('bookmarks move between collections and belong to one person', async () => {
  const bookmarks = createBookmarkService(sampleBackend(world.ben));
  expect(await bookmarks.createCollection('  ')).toMatchObject({ ok: false });
  // The name is 81 UTF-16 units long, as the cake takes two. The limit of 80 would split it, so it
  // goes entirely and 79 letters stay.
  const recipes = dataOf(await bookmarks.createCollection(`${'r'.repeat(79)}🍰`));
  expect(recipes.name).toBe('r'.repeat(79));
  const target = { contentType: 'message', contentId: ' m1 ' };
  const kept = dataOf(await bookmarks.saveBookmark({ ...target, collectionId: recipes.id }));
  expect(kept).toMatchObject({ contentId: 'm1', collectionId: recipes.id, metadata: {} });
  expect(dataOf(await bookmarks.listBookmarks(recipes.id))).toEqual([kept]);
  // The same target without a collection: the row and its id stay, and only the collection is
  // gone.
  const moved = dataOf(await bookmarks.saveBookmark(target));
  expect([moved.id, moved.collectionId]).toEqual([kept.id, undefined]);
  const others = createBookmarkService(sampleBackend(world.ada));
  // Succeeds without touching Ben's bookmark, as the later count of one shows.
  dataOf(await others.deleteBookmarkByTarget('message', 'm1'));
  expect(dataOf(await others.listBookmarks())).toEqual([]);
  expect(dataOf(await bookmarks.listBookmarks())).toHaveLength(1);
  dataOf(await bookmarks.deleteBookmarkByTarget('message', 'm1'));
  expect(dataOf(await bookmarks.listBookmarks())).toEqual([]);

  // The name is a valid one, so this refusal comes from the missing person and not from the check
  // for blank names.
  const visitor = createBookmarkService(sampleBackend(world.nobody));
  expect(await visitor.createCollection('Mine')).toMatchObject({ ok: false });
});
