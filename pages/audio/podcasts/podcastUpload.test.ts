import { beforeEach, expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { stored_files } from '#local/backend/core/files/fileStore.ts';
import { podcast_episodes } from '#local/backend/modules/audio/podcastEpisodes.ts';
import { foundCommunity } from '#local/backend/modules/communities/founding.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createPodcastPublisherService } from './podcastPublisherService.ts';
import { createPodcastUpload, type PodcastUploadProgress } from './podcastUpload.ts';

const world = openSmallWorld();
const getClient = () => world.ada;
const publishing = createPodcastPublisherService({ getClient });
const upload = createPodcastUpload({ getClient, publishing, measure: async () => 42 });
let episode: { id: string; communityId: string; audioStoragePath: string | null; coverStoragePath: null };

beforeEach(async () => {
  const communityId = foundCommunity(world.db, { kind: 'podcast', owner_id: smallPeople.ada.id, name: 'Talk' }).id;
  const details = { title: 'Descaling', description: '', seriesId: null, tags: [], isExplicit: false };
  const id = crypto.randomUUID();
  // The answer to the first attempt was lost.
  await publishing.createDraft(id, communityId, details);
  expect(await publishing.createDraft(id, communityId, { ...details, title: 'Kettles' })).toMatchObject({ ok: true });
  expect(world.db(podcast_episodes).where({ community_id: communityId })).toMatchObject([{ id, title: 'Kettles' }]);
  episode = { id, communityId, audioStoragePath: null, coverStoragePath: null };
});

const file = (type: string, size = 10) => new File([new Uint8Array(size)], 'file', { type });
const pathsOf = (id: string) =>
  world
    .db(stored_files)
    .where(({ path }) => path.includes(id))
    .map(({ path }) => path);
const stored = () => world.db(podcast_episodes).get(episode.id)!;

test('a recording makes an episode that can go out, and takes the place of the one before', async () => {
  const { signal } = new AbortController();
  const told: PodcastUploadProgress[] = [];
  const onProgress = (progress: PodcastUploadProgress) => void told.push(progress);
  expect((await publishing.publish(episode.id)).ok).toBe(false);
  const recording = { episode, kind: 'audio', file: file('audio/x-wav'), signal, onProgress } as const;
  expect(await upload(recording)).toMatchObject({ ok: true });
  expect(told.map(({ stage }) => stage)).toEqual(['validating', 'uploading', 'finalizing']);
  const first = stored().audio_storage_path;
  expect(stored()).toMatchObject({ duration_seconds: 42, audio_mime_type: 'audio/wav' });
  await upload({ episode: { ...episode, audioStoragePath: first }, kind: 'audio', file: file('audio/mpeg'), signal });
  expect(pathsOf(episode.id)).toEqual([stored().audio_storage_path]);
  const now = Date.parse('2030-01-01T20:00:00Z');
  vi.spyOn(serverClock, 'now').mockReturnValueOnce(now);
  expect((await publishing.publish(episode.id)).ok).toBe(true);
  expect(Date.parse(stored().published_at!)).toBe(now);
});

test('neither recording goes while nobody knows which one the episode has', async () => {
  const { signal } = new AbortController();
  await upload({ episode, kind: 'audio', file: file('audio/mpeg'), signal });
  const replacing = { ...episode, audioStoragePath: stored().audio_storage_path };
  const mend = world.trouble.loseReply('PATCH /rest/v1/podcast_episodes');
  const answer = await upload({ episode: replacing, kind: 'audio', file: file('audio/wav'), signal });
  mend();
  expect(answer).toMatchObject({ error: { code: 'NETWORK' } });
  expect(stored().audio_mime_type).toBe('audio/wav');
  expect(pathsOf(episode.id)).toContain(stored().audio_storage_path);
});

test.each([
  ['audio', 'image/png', 10, 'PODCAST_MEDIA_TYPE'],
  ['audio', 'audio/mpeg', 0, 'PODCAST_MEDIA_SIZE'],
  ['cover', 'image/png', 5 * 1_048_576 + 1, 'PODCAST_MEDIA_SIZE'],
] as const)('as %s a file of the type %s with %i bytes is refused: %s', async (kind, type, size, code) => {
  const { signal } = new AbortController();
  expect(await upload({ episode, kind, file: file(type, size), signal })).toMatchObject({ error: { code } });
  expect(pathsOf(episode.id)).toEqual([]);
});

test('a deleted episode takes its files along, also when the browser has asked twice', async () => {
  const { signal } = new AbortController();
  await upload({ episode, kind: 'audio', file: file('audio/mpeg'), signal });
  await upload({ episode, kind: 'cover', file: file('image/png'), signal });
  expect(pathsOf(episode.id)).toHaveLength(2);
  const mend = world.trouble.repeat('DELETE /rest/v1/podcast_episodes');
  expect((await publishing.deleteEpisode(episode.id)).ok).toBe(true);
  mend();
  expect(pathsOf(episode.id)).toEqual([]);
});

test('nothing stays behind of an upload that is cancelled or that the episode doesn’t get', async () => {
  const cancelling = new AbortController();
  const slow = createPodcastUpload({
    publishing,
    measure: async () => 42,
    // It is asked for when the file sets out.
    getClient() {
      queueMicrotask(() => cancelling.abort());
      return world.ada;
    },
  });
  const recording = { episode, kind: 'audio', file: file('audio/ogg') } as const;
  expect(await slow({ ...recording, signal: cancelling.signal })).toMatchObject({ error: { code: 'CANCELED' } });
  const gone = { ...episode, id: crypto.randomUUID() };
  expect((await upload({ ...recording, episode: gone, signal: new AbortController().signal })).ok).toBe(false);
  await vi.waitFor(() => expect([...pathsOf(episode.id), ...pathsOf(gone.id)]).toEqual([]));
  expect(stored().audio_storage_path).toBeNull();
});
