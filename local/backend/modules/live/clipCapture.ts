import { rpc } from '../../core/module.ts';
import { bool, table, uuid } from '../../core/schema.ts';
import { isOver, requireOwnShare, requireShare } from './shares.ts';

/** Whether those who watch a stream may cut clips from it. Without a row they may. */
export const live_viewer_clipping = table({
  session_id: uuid.pk.refs('community_live_screen_sessions', 'cascade'),
  enabled: bool,
  followers_only: bool,
});

/** Every stream is recorded from its first moment on. */
const capture = rpc({ p_live: uuid }, ({ db, me }, { p_live }) =>
  isOver(requireOwnShare(db, p_live, me)) ? 'READY' : 'RECORDING',
);
export const read_live_clip_capture_status = { ...capture };
export const request_live_clip_recording = rpc({ p_live: uuid }, (ctx, given) => ({ status: capture.run(ctx, given) }));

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
