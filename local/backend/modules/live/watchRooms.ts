import { Refusal } from '../../core/schema.ts';
import { grantRoom } from '../voice/credentials.ts';
import { isOver, requireShare } from './shares.ts';
import { viewersOf } from './viewers.ts';

/** Admits those who have a place to the room of a stream, where they send nothing, and its broadcaster with everything. */
grantRoom('liveSessionId', ({ db, me }, { liveSessionId, intent }) => {
  const share = requireShare(db, String(liveSessionId), me);
  const isOwn = share.broadcaster_user_id === me;
  const room = share.livekit_room_name;
  if (isOver(share)) throw new Refusal(404, 'LIVE_NOT_FOUND', 'This stream has ended.');
  if (intent === 'broadcast' && isOwn) {
    return { room, sources: ['microphone', 'camera', 'screen_share', 'screen_share_audio'] };
  }
  if (intent !== 'watch' || !(isOwn || viewersOf(db, share.id).includes(me))) {
    throw new Refusal(403, 'LIVE_FORBIDDEN', 'This person has no place in the stream.');
  }
  // Who looks at their own stream on a second device must not push themselves out of it.
  return { room, sources: [], ...(isOwn && { identity: `${me}:watching` }) };
});
