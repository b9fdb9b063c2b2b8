/*
 * Runs the palette's audio search against the local sample backend, from the typed query to the
 * group and label of each result. One test fills the tables with rows that should be found and
 * near twins that shouldn't, then compares whole lists, so the order of results is checked too.
 */
import { expect, test, vi } from 'vitest';
import * as releaseManifest from '#core/config/releaseManifest.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { radio_sessions } from '#local/backend/modules/audio/audio.ts';
import { podcast_episode_comments } from '#local/backend/modules/audio/podcastAnswers.ts';
import { podcast_episodes, podcast_series } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { searchAudio } from './searchAudio.tsx';

const world = openSmallWorld({ signedIn: 'ben' });

test('broadcasts, episodes and series are found by their names, their notes, their tags and what is said below them', async () => {
  // Release features are all switched on here, so results aren't dropped because their kind of
  // community is disabled.
  const release = vi.spyOn(releaseManifest, 'isReleaseFeatureEnabled').mockReturnValue(true);
  const { id: author_id } = smallPeople.ada;
  const place = { community_id: small.community };
  const publish = (title: string, description: string, status: 'published' | 'draft' = 'published') =>
    world.db(podcast_episodes).insert({ ...place, author_user_id: author_id, title, description, status }).id;
  publish('Long evenings', 'With a (very) old kettle');
  publish('Kettle draft', '', 'draft');
  // The helper takes no tags, so they are added once the episode exists. Its title and notes stay
  // free of both words, which leaves the tag as the only way to find it.
  world.db(podcast_episodes).update({ id: publish('Wires', '') }, { tags: ['night', 'copper'] });
  const episode_id = publish('Lamps', '');
  // Two comments match below the same episode, yet Lamps may appear only once in the results.
  for (const body of ['Is that a kettle?', 'A kettle, yes'])
    world.db(podcast_episode_comments).insert({ episode_id, author_id, body });
  world.db(podcast_series).insert({ ...place, title: 'Kettles of the world', created_by: author_id });
  world.db(podcast_series).insert({ ...place, title: 'Kettles, gone', created_by: author_id, is_active: false });
  const session = { ...place, host_user_id: author_id, starts_at: '2026-03-01T10:00:00Z' };
  world.db(radio_sessions).insert({ ...session, title: 'The kettle hour' });
  world.db(radio_sessions).insert({ ...session, title: 'No kettle today', status: 'cancelled' });
  const { shell } = renderInShell(null);
  const find = async (query: string) =>
    dataOf(await searchAudio(query, new AbortController().signal, shell)).map(
      ({ group, label }) => `${group}: ${label}`,
    );
  // Titles with the word come first. Long evenings matches by its notes and Lamps by its comments,
  // so they follow in the order in which the search found them.
  expect(await find('kettle')).toEqual([
    'Podcasts: Kettles of the world',
    'Radio: The kettle hour',
    'Podcasts: Long evenings',
    'Podcasts: Lamps',
  ]);
  // The tag was stored as copper, so this passes only because the other spelling of the first
  // letter is tried too.
  expect(await find('Copper')).toEqual(['Podcasts: Wires']);
  expect(await find('(very)')).toEqual(['Podcasts: Long evenings']);
  // Signs that mean something in a pattern or a filter must neither match everything nor break the
  // query, which would make it fail instead of finding nothing.
  for (const nothing of ['100%', '{x}, y']) expect(await find(nothing)).toEqual([]);
  release.mockRestore();
});
