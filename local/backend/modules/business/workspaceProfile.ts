import { type Ctx, rpc } from '../../core/module.ts';
import { fail, json, text, uuid } from '../../core/schema.ts';
import { business_profiles } from './businesses.ts';
import { createLinks } from './organicMetrics.ts';
import { endTeam } from './teamInvitations.ts';
import { admitMember, asked, findRole } from './teams.ts';
import { business_domain_verifications, domainOf, verifyWebsite } from './workspaces.ts';

const member = { target_organization_id: uuid, ...asked };

function describe({ db, me }: Ctx, organization_id: string) {
  const business = db(business_profiles).need(organization_id);
  const role = findRole(db, organization_id, me);
  const domain = domainOf(business.website_url);
  return {
    organizationId: organization_id,
    displayName: business.display_name,
    industry: business.industry,
    website: business.website_url ?? '',
    about: business.description,
    slug: business.slug,
    revision: String(business.revision),
    canEdit: role === 'organization_owner' || role === 'business_admin',
    canClose: role === 'organization_owner',
    domainVerified: Boolean(
      domain && db(business_domain_verifications).find({ organization_id, domain, status: 'verified' }),
    ),
    showProducts: business.show_products,
    allowSharing: business.allow_sharing,
  };
}

/** What a business says of itself, for those who may change it. */
export const get_business_workspace_profile_v1 = rpc(member, (ctx, args) => {
  admitMember(ctx, args);
  return describe(ctx, args.target_organization_id);
});

interface Settings {
  readonly displayName: string;
  readonly industry: string;
  readonly website: string;
  readonly about: string;
  readonly showProducts: boolean;
  readonly allowSharing: boolean;
}

/** Only what the page has seen is changed: whoever was faster isn't overwritten. */
export const update_business_workspace_profile_v1 = rpc(
  {
    ...member,
    target_action: text,
    expected_revision: text.null,
    settings: json<Settings | { confirmation: string }>().null,
  },
  (ctx, args) => {
    const { target_action: action, target_organization_id: organization_id, settings } = args;
    const { db } = ctx;
    const isClosing = action === 'close';
    admitMember(ctx, args, isClosing ? ['organization_owner'] : ['organization_owner', 'business_admin']);
    if (action === 'create_link') return { organizationId: organization_id, links: createLinks(db, organization_id) };
    const { revision, slug } = db(business_profiles).need(organization_id);
    if (args.expected_revision !== String(revision)) fail('VERSION_CONFLICT', '40001', { isBeyond: true });
    if (!settings) return fail('VALIDATION_ERROR');
    if (isClosing) {
      if (!('confirmation' in settings) || settings.confirmation !== slug) fail('VALIDATION_ERROR');
      db(business_profiles).update({ organization_id }, { public_status: 'archived', revision: revision + 1 });
      endTeam(db, organization_id);
    } else {
      if (action !== 'settings' || 'confirmation' in settings || !isWhole(settings)) return fail('VALIDATION_ERROR');
      verifyWebsite(db, organization_id, settings.website);
      db(business_profiles).update(
        { organization_id },
        {
          display_name: settings.displayName.trim(),
          industry: settings.industry.trim() || null,
          website_url: settings.website.trim() || null,
          description: settings.about.trim() || null,
          show_products: settings.showProducts,
          allow_sharing: settings.allowSharing,
          revision: revision + 1,
        },
      );
    }
    return describe(ctx, organization_id);
  },
);

const isWhole = ({ displayName, industry, website, about, showProducts, allowSharing }: Settings) =>
  isText(displayName, 160) &&
  displayName.trim().length > 1 &&
  isText(industry, 160) &&
  isText(website, 500) &&
  (website.trim() === '' || ['https:', 'http:'].includes(URL.parse(website)?.protocol ?? '')) &&
  isText(about, 5_000) &&
  typeof showProducts === 'boolean' &&
  typeof allowSharing === 'boolean';

const isText = (value: unknown, longest: number) => typeof value === 'string' && value.length <= longest;
