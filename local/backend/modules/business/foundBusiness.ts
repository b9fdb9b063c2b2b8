import { normalizePublicSlug } from '#core/identifiers/publicIdentifier.ts';
import type { Database } from '../../core/database.ts';
import { business_profiles } from './businesses.ts';
import { organization_members } from './teams.ts';
import { verifyWebsite } from './workspaces.ts';

interface Founded {
  readonly user_id: string;
  readonly company_name: string;
  readonly about: string | null;
  readonly website_url: string | null;
}

/** Whoever was accepted gets a business of their own. It has no public page yet, and its website is believed to be theirs. */
export function foundBusiness(db: Database, { user_id, company_name, about, website_url }: Founded): void {
  const wanted = normalizePublicSlug(company_name) || 'business';
  const organization_id = crypto.randomUUID();
  const slug = db(business_profiles).has({ slug: wanted }) ? `${wanted}-${organization_id.slice(0, 8)}` : wanted;
  db(business_profiles).insert({ organization_id, slug, display_name: company_name, description: about, website_url });
  db(organization_members).insert({ organization_id, user_id, role: 'organization_owner' });
  verifyWebsite(db, organization_id, website_url);
}
