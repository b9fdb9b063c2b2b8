import type { AdCampaignDraft } from '#business/campaigns/campaign.ts';
import type { Services } from '../../core/module.ts';
import type { Row } from '../../core/schema.ts';
import { business_ad_campaigns } from '../../modules/business/adCampaigns.ts';
import { business_product_revisions } from '../../modules/business/products.ts';
import { workshop } from '../products.ts';
import { steadyId } from '../steadyId.ts';

interface Plan extends Pick<Row<typeof business_ad_campaigns>, 'status'> {
  readonly name: string;
  readonly headline: string;
  readonly body: string;
  /** Of the product whose picture it shows. */
  readonly product: string;
  readonly page: string;
  /** Counted from today. */
  readonly days: readonly [first: number, last: number];
  readonly budgetMinor: number;
  readonly reason?: Row<typeof business_ad_campaigns>['reason_code'];
}

const plans: readonly Plan[] = [
  {
    name: 'Long evenings',
    headline: 'Light that nods back',
    status: 'approved',
    days: [-12, 16],
    body: 'The Fener lamp, made and mended behind the ferry pier.',
    product: 'fener',
    page: 'fener',
    budgetMinor: 40_000,
  },
  {
    name: 'Lamp clinic in January',
    headline: 'Bring the lamp. We bring the tools.',
    status: 'submitted',
    body: 'Saturday from eleven. Tea is on us.',
    product: 'fener',
    page: 'lamp-clinic',
    days: [4, 11],
    budgetMinor: 25_000,
  },
  {
    name: 'New cables',
    headline: 'Nine colours of cable',
    status: 'requires_changes',
    days: [2, 9],
    body: 'For the lamp that you already have.',
    product: 'fener',
    page: 'sale',
    budgetMinor: 15_000,
    reason: 'destination_mismatch',
  },
  {
    name: 'Spring shades',
    headline: '',
    body: '',
    status: 'draft',
    days: [60, 74],
    product: 'fener',
    page: '',
    budgetMinor: 30_000,
  },
];

const dayFromNow = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10);

/** What the workshop would like to advertise. */
export function addCampaigns({ db }: Services): void {
  for (const [index, { name, headline, body, status, product, page, days, budgetMinor, reason }] of plans.entries()) {
    const [startDate, endDate] = [dayFromNow(days[0]), dayFromNow(days[1])];
    const [picture] = db(business_product_revisions).need(steadyId(`revision ${product}`)).content.media;
    const draft: AdCampaignDraft = {
      name,
      objective: 'traffic',
      placements: ['feed'],
      audience: { country: null, language: null },
      budgetMode: 'daily',
      budgetMinor,
      startDate,
      endDate,
      creative: {
        headline,
        body,
        cta: 'visit_site',
        destinationUrl: page && `${workshop.website_url}${page}`,
        mediaAssetId: picture?.id ?? null,
        liveSessionId: null,
      },
    };
    const updated_at = new Date(Date.now() - (index + 1) * 17 * 3_600_000).toISOString();
    db(business_ad_campaigns).insert({
      id: steadyId(`campaign ${name}`),
      organization_id: workshop.organization_id,
      draft,
      status,
      updated_at,
      reason_code: reason ?? null,
    });
  }
}
