import { currentTime, fail } from '../../../core/schema.ts';
import { communities } from '../../communities/communities.ts';
import { safety_reports } from '../../communities/reports.ts';
import type { ReviewLane } from '../reviewLanes.ts';

/** Communities that anybody can read and about which people complain, and those that are in quarantine. */
export const communityQuarantineLane: ReviewLane = {
  permission: 'moderation.review',
  rows: db =>
    db(communities)
      .where({ visibility: 'public' })
      .flatMap(({ id, name: title, quarantined_at, updated_at: updatedAt }) => {
        const report = db(safety_reports).where({ community_id: id, conversation_id: null, status: 'open' }).at(-1);
        if (!report && !quarantined_at) return [];
        const status = quarantined_at ? 'quarantined' : 'public';
        return { id, title, status, updatedAt, detail: report?.description.slice(0, 1_100) ?? null };
      }),
  decide({ db, me }, id, decision) {
    const updated_at = currentTime();
    const quarantined_at = decision === 'quarantine' ? updated_at : null;
    const [community] = db(communities).update({ id }, { quarantined_at, updated_at });
    if (community!.owner_id === me) fail('OWN_DECISION');
  },
};
