import sharp from 'sharp';
import type { Services } from '../../core/module.ts';
import { live_preview_frames } from '../../modules/live/previews.ts';
import { community_live_screen_sessions } from '../../modules/live/shares.ts';
import { live_viewers } from '../../modules/live/viewers.ts';
import { broadcastIdOf, broadcastRoomOf, broadcasts } from '../broadcasts.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { forever } from './forever.ts';
import type { Picture } from './paint.ts';

/** Streams that go on whenever somebody looks, with a picture and people who watch. */
export async function addBroadcasts({ db }: Services, photos: ReadonlyMap<string, Picture>): Promise<void> {
  for (const plan of broadcasts) {
    const [community, channel] = plan.place;
    const session_id = broadcastIdOf(plan);
    const started_at = new Date(Date.now() - plan.minutesAgo * 60_000).toISOString();
    db(community_live_screen_sessions).insert({
      id: session_id,
      livekit_room_name: broadcastRoomOf(plan),
      broadcaster_user_id: idOf(plan.who),
      community_id: steadyId(`community ${community}`),
      channel_id: steadyId(`channel ${community} ${channel}`),
      title: plan.title,
      category: plan.category,
      application_name: plan.application,
      started_at,
      last_heartbeat_at: forever,
      is_public: plan.isPublic ?? false,
      viewer_count: plan.viewers.length,
      participant_count: 1,
    });
    for (const viewer of plan.viewers) {
      db(live_viewers).insert({ session_id, user_id: idOf(viewer), seen_at: forever });
    }
    const { content } = photos.get(plan.picture)!;
    const frame = await sharp(content).resize(320, 180).jpeg({ quality: 55 }).toBuffer();
    db(live_preview_frames).insert({ session_id, jpeg_base64: frame.toString('base64'), expires_at: forever });
  }
}
