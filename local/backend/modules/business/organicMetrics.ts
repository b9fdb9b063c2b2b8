import {
  type OrganicMetric,
  type OrganicSource,
  organicMetrics,
  organicSources,
} from '#business/owner/organicReport.ts';
import type { Database } from '../../core/database.ts';
import { rpc } from '../../core/module.ts';
import { fail, int, now, oneOf, table, text, uuid } from '../../core/schema.ts';
import { findPublicBusiness } from './businesses.ts';
import { admitMember, asked, findRole } from './teams.ts';

/** How often people came to a business, or went on from there, on one day. Nobody can tell who. */
export const business_organic_days = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  /** Such as 2026-05-11. */
  day: text.pk,
  metric: oneOf(...organicMetrics).pk,
  source: oneOf(...organicSources).pk,
  count: int,
});

/** Who has just come to a product. Its page reads it again and again while they stay, which is still one visit. */
export const business_product_visitors = table({
  product_id: uuid.pk.refs('business_products', 'cascade'),
  user_id: uuid.pk.refs('profiles', 'cascade'),
  came_at: now,
});

/** In milliseconds: whoever looks again after that has come back. */
const longestVisit = 30 * 60_000;

/** Only links tell how people came to a business. All others have found it here. */
export function countOrganic(
  db: Database,
  organization_id: string,
  metric: OrganicMetric,
  source: OrganicSource = 'profile',
): void {
  const place = { organization_id, day: new Date().toISOString().slice(0, 10), metric, source };
  const counted = db(business_organic_days).find(place);
  if (counted) db(business_organic_days).update(place, { count: counted.count + 1 });
  else db(business_organic_days).insert({ ...place, count: 1 });
}

/** Leaves out the team, and those who aren't signed in: nobody could tell whether they have just come. */
export function countVisit(db: Database, user_id: string | null, organization_id: string, product_id: string): void {
  if (!user_id || findRole(db, organization_id, user_id)) return;
  const visitors = db(business_product_visitors);
  const known = visitors.find({ product_id, user_id });
  if (known && Date.now() - Date.parse(known.came_at) < longestVisit) return;
  visitors.delete({ product_id, user_id });
  visitors.insert({ product_id, user_id });
  countOrganic(db, organization_id, 'visits');
}

/** By which the visits are told apart that came through a link. */
export const business_links = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  source: oneOf(...organicSources).pk,
  reference: uuid.default(() => crypto.randomUUID()),
});

/** Fewer could give away who it was. */
const fewest = 100;
const readers = ['organization_owner', 'business_admin', 'analyst', 'campaign_manager'] as const;

const byName = <Name extends string, Value>(names: readonly Name[], make: (name: Name) => Value) =>
  Object.fromEntries(names.map(name => [name, make(name)])) as Record<Name, Value>;

/** Undefined until somebody has made them. */
export function describeLinks(db: Database, organization_id: string) {
  const business = findPublicBusiness(db, { organization_id });
  const links = new Map(
    db(business_links)
      .where({ organization_id })
      .map(({ source, reference }) => [source, reference]),
  );
  return business && links.size
    ? byName(organicSources, source => `/b/${business.slug}?ref=${links.get(source)}`)
    : undefined;
}

export function createLinks(db: Database, organization_id: string) {
  if (!findPublicBusiness(db, { organization_id })) fail('BUSINESS_PROFILE_UNAVAILABLE');
  for (const source of organicSources) {
    if (!db(business_links).has({ organization_id, source })) db(business_links).insert({ organization_id, source });
  }
  return describeLinks(db, organization_id);
}

export const get_business_organic_metrics_v1 = rpc(
  { target_organization_id: uuid, target_days: int, ...asked },
  (ctx, args) => {
    const role = admitMember(ctx, args, readers);
    const { target_organization_id: organization_id, target_days: days } = args;
    if (![7, 30, 90].includes(days)) fail('VALIDATION_ERROR');
    const first = new Date(Date.now() - (days - 1) * 86_400_000).toISOString().slice(0, 10);
    const rows = ctx
      .db(business_organic_days)
      .where({ organization_id })
      .filter(({ day }) => day >= first);
    const count = (metric: OrganicMetric, source?: string) => {
      const wanted = rows.filter(row => row.metric === metric && (!source || row.source === source));
      const sum = wanted.reduce((all, row) => all + row.count, 0);
      return sum < fewest ? null : String(sum);
    };
    return {
      organizationId: organization_id,
      days,
      totals: byName(organicMetrics, metric => count(metric)),
      sources: byName(organicSources, source => byName(organicMetrics, metric => count(metric, source))),
      canLink:
        (role === 'organization_owner' || role === 'business_admin') &&
        findPublicBusiness(ctx.db, { organization_id }) !== undefined,
      links: describeLinks(ctx.db, organization_id),
    };
  },
);
