import { rpc } from '../../core/module.ts';
import { bool, currentTime, table, uuid } from '../../core/schema.ts';
import { changeShare, isOver, type LiveShare, requireOwnShare, requireShare } from './shares.ts';

/** Whether those who watch a stream may cut clips from it. Without a row they may. */
export const live_viewer_clipping = table({
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  enabled: bool,
  followers_only: bool,
});

function describeCapture(share: LiveShare) {
  if (!share.recorded_since) return isOver(share) ? 'CANCELLED' : 'AVAILABLE';
  return isOver(share) ? 'READY' : 'RECORDING';
}

export const read_live_clip_capture_status = rpc({ p_live: uuid }, ({ db, me }, { p_live }) =>
  describeCapture(requireOwnShare(db, p_live, me)),
);

/** Nothing is recorded unless whoever shows it asks for that. Everybody who watches learns it. */
export const request_live_clip_recording = rpc({ p_live: uuid }, ({ db, me }, { p_live }) => {
  const share = requireOwnShare(db, p_live, me);
  if (share.recorded_since || isOver(share)) return { status: describeCapture(share) };
  const now = currentTime();
  return { status: describeCapture(changeShare(db, share, { recorded_since: now, updated_at: now })) };
});

export const read_viewer_clipping_settings = rpc({ p_live: uuid }, ({ db, me }, { p_live }) => {
  const { enabled = true, followers_only: followersOnly = false } =
    db(live_viewer_clipping).get(requireShare(db, p_live, me).id) ?? {};
  return { enabled, followersOnly };
});

export const set_viewer_clipping_settings = rpc(
  { p_live: uuid, p_enabled: bool, p_followers_only: bool },
  ({ db, me }, { p_live, p_enabled: enabled, p_followers_only: followersOnly }) => {
    const { id: session_id } = requireOwnShare(db, p_live, me);
    db(live_viewer_clipping).upsert({ session_id, enabled, followers_only: followersOnly });
    return { enabled, followersOnly };
  },
);
