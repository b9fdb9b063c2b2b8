import type { Database } from '../../core/database.ts';
import type { Services } from '../../core/module.ts';
import { business_profiles } from '../../modules/business/businesses.ts';
import { business_followers } from '../../modules/business/follows.ts';
import { product_collection_items, product_collections, saved_products } from '../../modules/business/library.ts';
import { business_organic_days } from '../../modules/business/organicMetrics.ts';
import { business_posts } from '../../modules/business/posts.ts';
import { organization_members } from '../../modules/business/teams.ts';
import { business_verified_communities } from '../../modules/business/verifiedCommunities.ts';
import { business_domain_verifications } from '../../modules/business/workspaces.ts';
import { idOf, type PersonName } from '../people.ts';
import { workshop } from '../products.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';
import { addDiscussions } from './addDiscussions.ts';
import { addPresentations } from './addPresentations.ts';
import { addReports } from './addReports.ts';
import { addWorkshop } from './addWorkshop.ts';

/** Offers nothing at the moment. */
const pottery = {
  organization_id: steadyId('business kiln-and-clay'),
  slug: 'kiln-and-clay',
  display_name: 'Kiln & Clay',
  industry: 'Ceramics',
  headquarters_country: 'PT',
  founded_year: 2021,
  bio: 'Cups for people who hold them with both hands.',
  description: 'Fired twice a month, in a kiln that is older than the potter. The shop opens again in spring.',
  public_status: 'published' as const,
  published_at: '2026-05-11T09:00:00.000Z',
};

const news: readonly [daysAgo: number, body: string, products: readonly string[]][] = [
  [
    2,
    'The new Fener shades are out of the oven. Petrol came out a little greener than planned. We like it.',
    ['fener'],
  ],
  [
    11,
    'Lamp clinic on Saturday from eleven. Bring the lamp, the plug and the story of how it fell.',
    ['lamp-clinic', 'cable'],
  ],
  [26, 'Found in a drawer: the drawing of the first lamp we ever sold. It had no switch. Nobody complained.', []],
];

/** On an ordinary day. */
const visits = [
  ['clicks', 'feed', 9],
  ['clicks', 'community', 14],
  ['clicks', 'profile', 6],
  ['visits', 'feed', 31],
  ['visits', 'community', 46],
  ['visits', 'profile', 22],
  ['shares', 'community', 4],
  ['referrals', 'profile', 11],
] as const;

/** Businesses with a page of their own, and who follows them. */
export function addBusinesses({ db }: Services): void {
  addWorkshop(db);
  db(business_profiles).insert(pottery);
  addDiscussions(db);
  addReports(db);
  addPresentations(db);
  const community_id = steadyId('community repairCafe');
  db(business_verified_communities).insert({ organization_id: workshop.organization_id, community_id });

  const { organization_id } = workshop;
  // Mira decides about what businesses publish, which nobody does for their own.
  const team = { elif: 'organization_owner', deniz: 'business_admin', emre: 'content_manager' } as const;
  for (const [name, role] of Object.entries(team)) {
    db(organization_members).insert({ organization_id, user_id: idOf(name as PersonName), role });
  }

  const domain = new URL(workshop.website_url).hostname;
  const verified = { status: 'verified', verified_at: '2026-03-04T10:00:00.000Z' } as const;
  db(business_domain_verifications).insert({ organization_id, domain, ...verified });
  for (const [metric, source, each] of visits) {
    for (let daysAgo = 0; daysAgo < 90; daysAgo += 1) {
      const day = new Date(Date.now() - daysAgo * 86_400_000).toISOString().slice(0, 10);
      // Weekends are for lamps.
      const count = Math.round(each * (daysAgo % 7 < 2 ? 1.6 : 1) * (1 - daysAgo / 300));
      db(business_organic_days).insert({ organization_id, day, metric, source, count });
    }
  }

  function follow({ organization_id }: { organization_id: string }, names: readonly PersonName[], strangers: number) {
    const others = Array.from({ length: strangers }, (_, number) => strangerAt(number).id);
    for (const user_id of [...names.map(idOf), ...others]) db(business_followers).insert({ organization_id, user_id });
  }
  for (const [daysAgo, body, products] of news) {
    const product_ids = products.map(slug => steadyId(`product ${slug}`));
    const published_at = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    db(business_posts).insert({ organization_id: workshop.organization_id, body, product_ids, published_at });
  }
  keepProducts(db);
  follow(workshop, ['emre', 'deniz', 'mira', 'jonas'], 124);
  follow(pottery, ['samir'], 17);
}

/** What Elif wants to come back to. */
function keepProducts(db: Database): void {
  const user_id = idOf('elif');
  const { id: collection_id } = db(product_collections).insert({ user_id, name: 'Reading corner' });
  const kept = [
    ['cable', null, 9],
    ['fener', steadyId('fener ink plug'), 2],
  ] as const;
  for (const [slug, variant_id, daysAgo] of kept) {
    const saved = db(saved_products).insert({
      user_id,
      product_id: steadyId(`product ${slug}`),
      revision_id: steadyId(`revision ${slug}`),
      variant_id,
      saved_at: new Date(Date.now() - daysAgo * 86_400_000).toISOString(),
    });
    if (slug === 'fener') db(product_collection_items).insert({ collection_id, saved_id: saved.id });
  }
}
