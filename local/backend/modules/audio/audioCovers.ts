import type { Database } from '../../core/database.ts';
import { bucket } from '../../core/module.ts';
import { type Broadcast, isHeard, radio_sessions, runsBroadcast } from './audio.ts';
import { podcastFiles } from './podcastEpisodes.ts';

/** Broadcasts keep theirs in `communities/<community>/radio/<broadcast>/covers/<file>`. */
function broadcastOf(db: Database, path: string): Broadcast | undefined {
  const [, community_id, , id = ''] = path.split('/');
  const broadcast = path.startsWith('communities/') ? db(radio_sessions).get(id) : undefined;
  return broadcast?.community_id === community_id ? broadcast : undefined;
}

export const audioCovers = bucket('audio-covers', {
  read(path, who, db) {
    const broadcast = broadcastOf(db, path);
    return broadcast ? isHeard(broadcast, who, db) : podcastFiles.read(path, who, db);
  },
  write(path, who, db) {
    const broadcast = broadcastOf(db, path);
    return broadcast ? runsBroadcast(db, who.uid, broadcast) : podcastFiles.write(path, who, db);
  },
  maxBytes: 5 * 1_048_576,
  mostPixels: 40_000_000,
  types: ['image/png', 'image/jpeg', 'image/webp', 'image/gif'],
});
