import type { Database } from '../../core/database.ts';
import { type Ctx, rpc } from '../../core/module.ts';
import { currentTime, fail, id, int, oneOf, table, text, time, uuid } from '../../core/schema.ts';
import { business_profiles } from './businesses.ts';
import { answerOwner } from './productDrafts.ts';
import { digestOf } from './replies.ts';
import { asked, checkSession, findRole, organization_members } from './teams.ts';

/** The addresses on the web that businesses have shown to be theirs. */
export const business_domain_verifications = table(
  {
    id,
    organization_id: uuid.refs('business_profiles', 'cascade'),
    domain: text,
    status: oneOf('pending', 'verified', 'failed').default('pending'),
    verified_at: time.null,
  },
  { read: ({ organization_id }, { uid }, db) => findRole(db, organization_id, uid) !== undefined },
);

/** The domain that a website is known by. */
export const domainOf = (website: string | null) => website && URL.parse(website)?.hostname.replace(/^www\./, '');

/** Whoever names a website for their business is believed here. */
export function verifyWebsite(db: Database, organization_id: string, website: string | null): void {
  const domain = domainOf(website);
  if (!domain || db(business_domain_verifications).has({ organization_id, domain })) return;
  const verified = { status: 'verified', verified_at: currentTime() } as const;
  db(business_domain_verifications).insert({ organization_id, domain, ...verified });
}

const wish = { target_query: text, target_cursor: text.null, target_limit: int.default(25), ...asked };

/** The businesses in whose teams somebody is, by name. */
export const list_business_category_organizations_v1 = rpc(wish, (ctx, args) => {
  checkSession(ctx, args);
  const { target_query: query, target_cursor: cursor, target_limit: limit } = args;
  if (limit < 1 || limit > 50 || query !== query.trim() || [...query].length > 80) fail('VALIDATION_ERROR');
  const found = listOwn(ctx).filter(({ label }) => label.toLowerCase().includes(query.toLowerCase()));
  const cursorAfter = ({ organizationId }: (typeof found)[number]) => digestOf([ctx.me, query, limit, organizationId]);
  const begin = cursor === null ? 0 : found.findIndex(item => cursorAfter(item) === cursor) + 1;
  if (cursor !== null && begin === 0) fail('INVALID_CURSOR');
  const items = found.slice(begin, begin + limit);
  const hasMore = begin + limit < found.length;
  const nextCursor = hasMore ? cursorAfter(items.at(-1)!) : null;
  const page = { kind: 'organizations', query, items, hasMore, nextCursor };
  return answerOwner(ctx, 'businessCategoryOwnerDiscovery', page);
});

const listOwn = ({ db, me }: Ctx) =>
  db(organization_members)
    .where({ user_id: me })
    .map(({ organization_id: organizationId }) => ({
      organizationId,
      label: db(business_profiles).need(organizationId).display_name,
    }))
    .sort((one, other) => (one.organizationId < other.organizationId ? -1 : 1));
