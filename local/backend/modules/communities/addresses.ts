import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { text } from '../../core/schema.ts';
import { areApart } from '../people/relations.ts';
import { type Community, community_members, isMember } from './communities.ts';
import { findBySlug } from './founding.ts';
import { community_join_requests } from './joining.ts';
import { isRestricted } from './memberRestrictions.ts';

/** Events have no addresses of their own here. Nobody outside learns that a secret community exists. */
export const resolve_public_address_v1 = rpc(
  { community_slug: text, event_slug: text.null },
  ({ db, me }, { community_slug, event_slug }) => {
    const community = findBySlug(db, community_slug);
    const relation = community && relationTo(db, community, me);
    const isHidden = community?.visibility === 'secret' && relation !== 'member';
    if (!community || isHidden || event_slug !== null) return { status: 'NOT_FOUND' };
    return {
      status: 'OK',
      communityId: community.id,
      canonicalSlug: community.slug,
      redirected: community.slug !== community_slug,
      relation,
      projection: describe(db, community),
    };
  },
);

function relationTo(db: Database, { id: community_id, owner_id }: Community, user_id: string) {
  if (isMember(db, community_id, user_id)) return 'member';
  if (isRestricted(db, 'ban', { community_id, user_id }) || areApart(db, owner_id, user_id)) return 'blocked';
  return db(community_join_requests).has({ community_id, user_id }) ? 'pending-request' : 'non-member';
}

/** What people outside may see: of a private community its name and its face. */
function describe(db: Database, { id, name, icon_url: iconUrl, description, visibility }: Community) {
  const face = { kind: 'community', visibility, name, iconUrl };
  if (visibility !== 'public') return face;
  return { ...face, description, memberCount: db(community_members).where({ community_id: id }).length };
}
