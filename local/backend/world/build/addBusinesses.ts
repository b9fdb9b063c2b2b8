import type { Services } from '../../core/module.ts';
import { business_profiles } from '../../modules/business/businesses.ts';
import { business_followers } from '../../modules/business/follows.ts';
import { businesses } from '../businesses.ts';
import { idOf } from '../people.ts';
import { steadyId } from '../steadyId.ts';
import { strangerAt } from '../strangers.ts';

/** Businesses, and who follows them. */
export function addBusinesses({ db }: Services): void {
  for (const { slug, name, founded, country, website, isVerified, ...plan } of businesses) {
    const organization_id = steadyId(`business ${slug}`);
    const { industry, bio, description } = plan;
    db(business_profiles).insert({
      ...{ organization_id, slug, display_name: name, industry, bio, description },
      ...{ headquarters_country: country, founded_year: founded, website_url: website, is_verified: isVerified },
      ...{ public_status: 'published', published_at: new Date(Date.now() - 90 * 86_400_000).toISOString() },
    });
    const strangers = Array.from({ length: plan.strangers }, (_, number) => strangerAt(number).id);
    for (const user_id of [...plan.followers.map(idOf), ...strangers]) {
      db(business_followers).insert({ organization_id, user_id });
    }
  }
}
