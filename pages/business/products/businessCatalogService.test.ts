import type { SupabaseClient } from '@supabase/supabase-js';
import { expect, test, vi } from 'vitest';
import { createBusinessCatalogService } from './businessCatalogService.ts';
import { parsePublicProduct } from './publicProduct.ts';

type Service = ReturnType<typeof createBusinessCatalogService>;
const [org, product, post, asked] = ['org', 'product', 'post', 'asked'];

test.each<[(service: Service) => Promise<unknown>, string, object, unknown]>([
  [
    service => service.createProductDraft({ organizationId: org!, name: 'Lamp', slug: 'lamp', productType: 'other' }),
    'create_business_product',
    {
      target_organization_id: org,
      target_name: 'Lamp',
      target_slug: 'lamp',
      target_product_type: 'other',
      target_short_description: '',
      target_description: '',
      target_price_amount_minor: null,
      target_compare_at_price_amount_minor: null,
      target_currency: 'USD',
      target_availability: 'available',
      target_purchase_url: null,
      target_product_url: null,
      target_support_url: null,
    },
    '7',
  ],
  [
    one => one.submitForReview(product!),
    'submit_business_product_for_review',
    { target_product_id: product },
    undefined,
  ],
  [one => one.publish(product!), 'publish_business_product', { target_product_id: product }, undefined],
  [one => one.unpublish(product!), 'unpublish_business_product', { target_product_id: product }, undefined],
  [one => one.archive(product!), 'archive_business_product', { target_product_id: product }, undefined],
  [
    one => one.createPost(org!, 'news', 'Hello'),
    'create_business_post',
    { target_organization_id: org, target_post_type: 'news', target_body: 'Hello' },
    '7',
  ],
  [one => one.publishPost(post!), 'publish_business_post', { target_post_id: post }, undefined],
  [
    one => one.tagProduct(post!, product!, 2),
    'tag_business_post_product',
    { target_post_id: post, target_product_id: product, target_position: 2 },
    undefined,
  ],
  [one => one.createPromotionRequest(post!), 'create_business_post_promotion_request', { target_post_id: post }, '7'],
  [
    one => one.createCreativeSnapshot(asked!),
    'create_business_promotion_creative_snapshot',
    { target_promotion_request_id: asked },
    '7',
  ],
  [
    one => one.createCampaignDraft(asked!, 'Spring'),
    'create_business_campaign_draft_from_promotion',
    { target_promotion_request_id: asked, target_campaign_name: 'Spring' },
    '7',
  ],
  [
    one => one.ingestEvent({ eventType: 'view', organizationId: org!, idempotencyKey: 'k', postId: post! }),
    'ingest_business_content_event',
    {
      target_event_type: 'view',
      target_organization_id: org,
      target_idempotency_key: 'k',
      target_product_id: null,
      target_post_id: post,
      target_placement: null,
    },
    '7',
  ],
  [
    one => one.report({ subjectType: 'post', subjectId: post!, reasonCode: 'spam' }),
    'report_business_content',
    {
      target_subject_type: 'post',
      target_subject_id: post,
      target_reason_code: 'spam',
      target_details: null,
      target_organization_id: null,
    },
    '7',
  ],
  [one => one.analyticsOverview(org!), 'get_business_analytics_overview', { target_organization_id: org }, 7],
  [
    one => one.sponsoredDeliveryEligibility('ada', asked!),
    'resolve_sponsored_delivery_eligibility',
    { target_user_id: 'ada', target_campaign_id: asked },
    7,
  ],
])('%s asks what was agreed', async (call, procedure, args, data) => {
  const rpc = vi.fn().mockResolvedValueOnce({ data: 7, error: null });
  const service = createBusinessCatalogService({ getClient: () => ({ rpc }) as unknown as SupabaseClient });
  expect(await call(service)).toEqual({ ok: true, data });
  expect(rpc).toHaveBeenCalledExactlyOnceWith(procedure, args);
  rpc.mockResolvedValueOnce({ data: null, error: {} });
  const error = { code: 'UNAVAILABLE', message: 'Business catalog request failed.' };
  expect(await call(service)).toMatchObject({ ok: false, error });
  expect(await call(createBusinessCatalogService({ getClient: () => null }))).toMatchObject({
    error: { code: 'NOT_CONFIGURED' },
  });
});

const id = crypto.randomUUID();
const lamp = {
  id: id.toUpperCase(),
  organizationId: id,
  businessSlug: 'workshop',
  businessDisplayName: 'Workshop',
  verifiedBusiness: true,
  name: 'Lamp',
  slug: 'lamp',
  shortDescription: '',
  description: '',
  productType: 'physical_product',
  priceDisplayMode: 'fixed_price',
  priceAmountMinor: 100,
  currency: 'TRY',
  availability: 'pre_order',
  purchaseUrl: 'https://10.1.2.3/lamp',
  productUrl: 'https://workshop.example/lamp',
  variants: [{ id, title: 'Red', availability: 'available', priceAmountMinor: 100, currency: 'TRY' }],
  media: [],
};

test.each<[string, object | null, object | null]>([
  ['nobody can see it', null, null],
  [
    'its way to buy leads into a private network',
    lamp,
    { id, availability: 'preorder', purchaseUrl: null, destinationDomain: 'workshop.example', priceAmountMinor: 100 },
  ],
  [
    'its price is hidden',
    { ...lamp, priceDisplayMode: 'not_displayed' },
    { priceAmountMinor: null, variants: [{ priceAmountMinor: null }] },
  ],
])('reads a product where %s', (_, reply, data) => {
  const answer = parsePublicProduct(reply);
  if (data) expect(answer).toMatchObject({ ok: true, data });
  else expect(answer).toEqual({ ok: true, data });
});

test.each([
  { publishedAt: 'soon' },
  { availability: 'unknown' },
  { variants: [...lamp.variants, ...lamp.variants] },
  { priceDisplayMode: 'not_displayed', priceAmountMinor: -1 },
])('refuses a product with %j', wrong =>
  expect(parsePublicProduct({ ...lamp, ...wrong })).toMatchObject({ error: { code: 'INVALID_PRODUCT_DATA' } }),
);
