import { readFileSync } from 'node:fs';
import sharp from 'sharp';
import { fromWallTime, toWallTime } from '#core/values/zonedTime.ts';
import type { Services } from '../../core/module.ts';
import { channels } from '../../modules/communities/communities.ts';
import { publisher_applications } from '../../modules/creator/publisherProgram.ts';
import { live_helpful_votes } from '../../modules/live/helpful.ts';
import { publisher_badges, publisher_profiles } from '../../modules/live/publishers.ts';
import { publisher_stream_schedules } from '../../modules/live/schedules.ts';
import { community_live_screen_sessions } from '../../modules/live/shares.ts';
import { live_viewers, live_visitors } from '../../modules/live/viewers.ts';
import { type CreatorPlan, creators, personOf, streamIdOf } from '../creators.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';
import { forever } from './forever.ts';
import type { Picture } from './paint.ts';

/** People who go live for everybody, with their streams and plans. */
export async function addCreators(
  services: Services,
  photos: ReadonlyMap<string, Picture>,
  strangers: number,
): Promise<void> {
  const { db } = services;
  for (const plan of creators) {
    const { kind = 'creator', bio, categories, next, helped } = plan;
    const { id: user_id, name, timezone } = personOf(plan);
    db(publisher_profiles).insert({
      user_id,
      account_kind: kind,
      display_publisher_name: name,
      bio,
      categories: [...categories],
    });
    db(publisher_badges).insert({ user_id, badge_type: kind });
    db(publisher_applications).insert({
      user_id,
      application_type: kind,
      display_publisher_name: name,
      short_bio: bio,
      status: 'approved',
      submitted_at: new Date(Date.now() - 50 * 86_400_000).toISOString(),
    });
    if (plan.live) await addStream(services, plan.live, user_id, photos, strangers);
    if (helped) addLesson(services, helped, user_id);
    if (!next) continue;
    const { title, category, language: language_code } = next;
    const scheduled_start_at = inDays(next.inDays, next.at, timezone);
    const schedule = { owner_user_id: user_id, title, category, language_code, timezone, scheduled_start_at };
    db(publisher_stream_schedules).insert(schedule);
  }
}

function addLesson({ db }: Services, plan: NonNullable<CreatorPlan['helped']>, broadcaster_user_id: string): void {
  const id = steadyId(`lesson ${plan.title}`);
  const end = Date.now() - plan.daysAgo * 86_400_000;
  const [started_at, ended_at] = [end - plan.people * 100_000, end].map(time => new Date(time).toISOString());
  db(community_live_screen_sessions).insert({
    id,
    ...stage(db),
    livekit_room_name: `live-broadcast:${id}`,
    is_public: true,
    broadcaster_user_id,
    title: plan.title,
    category: 'education',
    status: 'ended',
    started_at,
    ended_at,
    peak_viewer_count: plan.people,
  });
  for (let number = 0; number < plan.people; number += 1) {
    db(live_visitors).insert({ session_id: id, user_id: strangerAt(number).id });
    db(live_helpful_votes).insert({ broadcast_id: id, user_id: strangerAt(number).id });
  }
}

/** The place of those who go live for everybody. */
function stage(db: Services['db']) {
  const { community_id, id: channel_id } = db(channels).find({
    community_id: steadyId('community openStage'),
    type: 'voice',
  })!;
  return { community_id, channel_id };
}

async function addStream(
  { db, storage }: Services,
  plan: NonNullable<CreatorPlan['live']>,
  broadcaster_user_id: string,
  photos: ReadonlyMap<string, Picture>,
  strangers: number,
): Promise<void> {
  const id = streamIdOf(plan);
  const cover = await sharp(photos.get(plan.picture)!.content).resize(960, 540).webp({ quality: 82 }).toBuffer();
  storage.put('live-covers', `${id}.webp`, cover, 'image/webp');
  const film = `${plan.picture}.webm`;
  if (plan.hasPreview) {
    const content = readFileSync(new URL(`../pictures/films/${film}`, import.meta.url));
    storage.put('live-preview-films', film, content, 'video/webm');
  }
  db(community_live_screen_sessions).insert({
    id,
    livekit_room_name: `live-broadcast:${id}`,
    is_public: true,
    broadcaster_user_id,
    ...stage(db),
    participant_count: 1,
    title: plan.title,
    category: plan.category,
    language_code: plan.language,
    tags: [...plan.tags],
    cover_image_url: storage.publicUrl('live-covers', `${id}.webp`),
    ...(plan.hasPreview && { muted_preview_url: storage.publicUrl('live-preview-films', film) }),
    viewer_count: plan.viewers,
    ...(plan.isFull && { viewer_capacity: plan.viewers }),
    started_at: new Date(Date.now() - plan.minutesAgo * 60_000).toISOString(),
    last_heartbeat_at: forever,
  });
  const audience = Array.from({ length: strangers }, (_, number) => strangerAt(number).id);
  for (const user_id of audience.filter(person => person !== broadcaster_user_id).slice(0, plan.viewers)) {
    db(live_viewers).insert({ session_id: id, user_id, seen_at: forever });
  }
}

function inDays(days: number, clock: string, timezone: string): string {
  const { year, month, day } = toWallTime(new Date(), timezone);
  const [hour = 0, minute = 0] = clock.split(':').map(Number);
  const date = new Date(Date.UTC(year, month - 1, day + days));
  const wall = { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
  return fromWallTime({ ...wall, hour, minute }, timezone).toISOString();
}
