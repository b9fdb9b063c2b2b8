/*
 * Puts sixty strangers on air with painted covers, opens the live view, loads the further cards
 * and records the frames while it scrolls to the end. The shares are written in one transaction
 * before the window opens. They are removed afterwards, because the backend is shared with the
 * other measures.
 */
import type { Database } from '../backend/core/database.ts';
import { channels, communities } from '../backend/modules/communities/communities.ts';
import { publisher_profiles } from '../backend/modules/live/publishers.ts';
import { community_live_screen_sessions } from '../backend/modules/live/shares.ts';
import { forever } from '../backend/world/build/forever.ts';
import { paintAll } from '../backend/world/build/paint.ts';
import { strangerAt } from '../backend/world/strangers.ts';
import type { Measure } from './measure.ts';
import { scrollToEnd } from './scrollToEnd.ts';

const streamCount = 60;

export const measure: Measure = async ({ openPerson, floors, backend }) => {
  // The pictures are painted once and turned into data URLs, so a cover needs no request of its
  // own. Streams take them in turn: with 8 covers, stream 10 would get the one at index 2.
  const covers = [...(await paintAll('photos', 480, 270)).values()].map(
    ({ content }) => `data:image/webp;base64,${Buffer.from(content).toString('base64')}`,
  );
  backend.db.transaction(() => goLive(backend.db, covers));
  const { page, close } = await openPerson();
  await page.locator('[data-nav-key="live"]').click();
  await page.locator('.live-now-card').first().waitFor();
  for (const shown of [24, 48]) {
    await page.getByRole('button', { name: 'Show more' }).click();
    // Counting starts at 0, so this waits for the 25th card after the first click and the 49th
    // after the second. Neither is there until its click has brought more.
    await page.locator('.live-now-card').nth(shown).waitFor();
  }
  const frames = await page.evaluate(scrollToEnd, '.live-now');
  await close();
  // Whoever measures next would have to look for their own stream among them.
  backend.db(community_live_screen_sessions).delete({});
  const { frame } = floors;
  const name = `Live Now with ${streamCount} broadcasts scrolls, each picture`;
  return [{ name, times: frames, floor: frame, target: 1.2 * frame }];
};

function goLive(db: Database, covers: readonly string[]): void {
  // Any community and any of its channels will do, as all the streams are placed in the same one.
  const { id: community_id } = db(communities).find({})!;
  const { id: channel_id } = db(channels).find({ community_id })!;
  for (let number = 0; number < streamCount; number += 1) {
    const { id: broadcaster_user_id, name: display_publisher_name } = strangerAt(number);
    db(publisher_profiles).insert({ user_id: broadcaster_user_id, display_publisher_name });
    // Made here rather than left to the insert, because the room name has to contain it too.
    const id = crypto.randomUUID();
    db(community_live_screen_sessions).insert({
      id,
      community_id,
      channel_id,
      broadcaster_user_id,
      livekit_room_name: `live-broadcast:${id}`,
      title: `Stream ${number}`,
      viewer_count: number,
      is_public: true,
      last_heartbeat_at: forever,
      cover_image_url: covers[number % covers.length]!,
    });
  }
}
