import { type Ctx, rpc } from '../../core/module.ts';
import { int, text } from '../../core/schema.ts';
import { follows } from '../people/relations.ts';
import { describeShare, isInOwnCommunity, isWantedBy, listWatchable } from './directory.ts';
import type { LiveShare } from './shares.ts';

/** Clients know these sentences, and say them in the reader's language. */
function explain(ctx: Ctx, share: LiveShare): string {
  if (follows(ctx.db, ctx.me, share.broadcaster_user_id)) return 'Bu kişiyi takip ediyorsun.';
  return isInOwnCommunity(ctx)(share) ? 'Bu topluluğa üyesin.' : 'Şu anda canlı.';
}

/** What somebody may like to watch, the closest to them first. */
export const discover_live_now = rpc(
  { result_limit: int.default(20), category_filter: text.null },
  (ctx, { result_limit, category_filter }) => {
    const { db, me: user_id } = ctx;
    return listWatchable(ctx)
      .filter(({ broadcaster_user_id, category }) => {
        return broadcaster_user_id !== user_id && (category_filter === null || category === category_filter);
      })
      .filter(isWantedBy(ctx))
      .map(share => ({ share, score: describeShare(db, share, user_id).relevance_score }))
      .sort((one, other) => other.score - one.score || other.share.viewer_count - one.share.viewer_count)
      .slice(0, Math.max(1, result_limit))
      .map(({ share, score }) => ({
        session_id: share.id,
        livekit_room_name: share.livekit_room_name,
        host_user_id: share.broadcaster_user_id,
        community_id: share.community_id,
        category: share.category,
        score,
        explanation: explain(ctx, share),
      }));
  },
);
