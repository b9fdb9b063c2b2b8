/*
 * Builds the podcast of one community: its series, its episodes with sound and cover in storage,
 * the reactions, comments and listening progress, and finally a reported comment. Ids are derived
 * from titles, which is how an episode finds its series and how the saved and reported episodes
 * are found again. Renaming an episode in the plan therefore means renaming it here too.
 */
import type { Services } from '../../core/module.ts';
import { saved_audio_items } from '../../modules/audio/audio.ts';
import { podcast_playback_progress } from '../../modules/audio/listening.ts';
import { podcast_episode_comments, podcast_episode_reactions } from '../../modules/audio/podcastAnswers.ts';
import { podcast_episodes, podcast_series } from '../../modules/audio/podcastEpisodes.ts';
import { safety_reports } from '../../modules/communities/reports.ts';
import { recordSoundscape } from '../art/soundscape.ts';
import { hoursAgo } from '../hoursFromNow.ts';
import { idOf } from '../people.ts';
import { type EpisodePlan, podcasts } from '../podcasts.ts';
import { steadyId } from '../steadyId.ts';
import type { Picture } from './paint.ts';

/** A podcast that sounds, for its community. */
export function addPodcast(services: Services, key: string, photos: ReadonlyMap<string, Picture>): void {
  const { db } = services;
  const community_id = steadyId(`community ${key}`);
  // The key must have a plan, and each cover named in it must be among the photos.
  const plan = podcasts[key]!;
  for (const [title, description] of Object.entries(plan.series)) {
    // The title alone makes the id, so two communities can't both have a series of the same name
    // without sharing it.
    const id = steadyId(`series ${title}`);
    db(podcast_series).insert({ id, community_id, title, description, created_by: idOf('jonas') });
  }
  for (const episode of plan.episodes) addEpisode(services, community_id, episode, photos.get(episode.cover)!);
  // Both titles have to match episodes of the plan letter for letter, or the saved items point to
  // nothing.
  for (const title of ['Harbour, a quarter past five', 'Rain on a borrowed tent']) {
    const saved = { item_type: 'podcast_episode', item_id: steadyId(`episode ${title}`) } as const;
    db(saved_audio_items).insert({ user_id: idOf('elif'), ...saved });
  }
  reportComment(services, community_id);
}

function addEpisode({ db, storage }: Services, community_id: string, plan: EpisodePlan, cover: Picture): void {
  const { title, seconds, daysAgo } = plan;
  const episode_id = steadyId(`episode ${title}`);
  const folder = `communities/${community_id}/podcasts/${episode_id}`;
  const sound = recordSoundscape(seconds, plan.sound);
  const audio_storage_path = `${folder}/audio/first.wav`;
  const cover_storage_path = `${folder}/covers/first.webp`;
  storage.put('podcast-audio', audio_storage_path, sound, 'audio/wav');
  storage.put('audio-covers', cover_storage_path, cover.content, 'image/webp');
  // In hours. Three days ago gives 72, and an episode without daysAgo counts as 4.8 hours old.
  const age = (daysAgo ?? 0.2) * 24;
  db(podcast_episodes).insert({
    id: episode_id,
    community_id,
    author_user_id: idOf(plan.by),
    title,
    description: plan.notes,
    tags: plan.tags,
    ...(plan.series && { series_id: steadyId(`series ${plan.series}`) }),
    cover_storage_path,
    audio_storage_path,
    audio_mime_type: 'audio/wav',
    audio_size_bytes: sound.length,
    duration_seconds: seconds,
    created_at: hoursAgo(age),
    ...(daysAgo !== undefined && { status: 'published' as const, published_at: hoursAgo(age) }),
  });
  for (const [emoji, people] of Object.entries(plan.reactions ?? {})) {
    for (const person of people) db(podcast_episode_reactions).insert({ episode_id, user_id: idOf(person), emoji });
  }
  const heard = { position_seconds: seconds, duration_seconds: seconds };
  // Whoever reacted or commented has heard the episode to its end. The set keeps somebody who did
  // both from getting two rows of progress.
  const listeners = new Set([
    ...Object.values(plan.reactions ?? {}).flat(),
    ...(plan.comments ?? []).map(([who]) => who),
  ]);
  for (const person of listeners) {
    const times = { last_played_at: hoursAgo(1), completed_at: hoursAgo(1) };
    db(podcast_playback_progress).insert({ episode_id, user_id: idOf(person), ...heard, ...times });
  }
  for (const [person, hoursLater, body] of plan.comments ?? []) {
    // Counted from the publication: a comment 5 hours after an episode that is 72 hours old was
    // written 67 hours ago. With hoursLater greater than the age it would lie in the future.
    const created_at = hoursAgo(age - hoursLater);
    db(podcast_episode_comments).insert({
      episode_id,
      author_id: idOf(person),
      body,
      created_at,
      updated_at: created_at,
    });
  }
}

/** So that its moderators have something to decide. */
function reportComment({ db }: Services, community_id: string): void {
  const episode_id = steadyId('episode Rain on a borrowed tent');
  const body = 'Want REAL rain? Shop my waterproof speakers, link in my profile!';
  const author_id = idOf('samir');
  const { id } = db(podcast_episode_comments).insert({ episode_id, author_id, body, created_at: hoursAgo(30) });
  db(safety_reports).insert({
    community_id,
    reporter_id: idOf('noor'),
    target_type: 'podcast_comment',
    target_id: id,
    reason: 'spam',
    description: 'The same below every episode.',
    evidence_excerpt: body,
    created_at: hoursAgo(28),
  });
}
