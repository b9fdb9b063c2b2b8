import { rpc } from '../../core/module.ts';
import { currentTime, fail, list, table, text, time, uuid } from '../../core/schema.ts';
import { changeShare, community_live_screen_sessions, isOver, mayWatch, requireOwnShare } from './shares.ts';

/** The latest frame of each stream, for those who may watch it. */
export const live_preview_frames = table({
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  jpeg_base64: text,
  expires_at: time,
});

const lifetime = 45_000;
const longest = 21_848;

export const publish_feed_live_preview_v1 = rpc(
  { target_session_id: uuid, jpeg_base64: text },
  ({ db, me }, { target_session_id: session_id, jpeg_base64 }) => {
    const share = requireOwnShare(db, session_id, me);
    if (isOver(share)) fail('LIVE_NOT_FOUND', 'P0002');
    if (!jpeg_base64.startsWith('/9j/') || jpeg_base64.length > longest) fail('LIVE_PREVIEW_INVALID', '22023');
    const expires_at = time.parse(new Date(Date.now() + lifetime));
    db(live_preview_frames).upsert({ session_id, jpeg_base64, expires_at });
    changeShare(db, share, { preview_updated_at: currentTime() });
    return true;
  },
);

export const read_feed_live_previews_v1 = rpc(
  { target_session_ids: list(uuid) },
  ({ db, me }, { target_session_ids }) =>
    target_session_ids.flatMap(session_id => {
      const share = db(community_live_screen_sessions).get(session_id);
      const frame = db(live_preview_frames).get(session_id);
      const isSeen = share && !isOver(share) && mayWatch(db, share, me);
      return isSeen && frame && frame.expires_at > currentTime() ? frame : [];
    }),
);
