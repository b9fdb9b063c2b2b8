import { ask } from '#core/backend/ask.ts';
import { readReply } from '#core/backend/readReply.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { hasMembers } from '#core/values/hasMembers.ts';
import { id, one, optional, record, text } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { BusinessLinkTarget } from '#shell/links/businessLinkRoutes.ts';
import { type PublishedProduct, publishedProduct, type SellerDestination } from './publishedProduct.ts';

/** Which page of the seller somebody wants to see, as the product's page has shown it to them. */
export interface WantedDestination extends Pick<SellerDestination, 'url' | 'domain' | 'domainRevision'> {
  readonly productId: string;
  readonly revisionId: string;
  readonly offerId: string;
  readonly variantId: string | null;
  readonly countryCode: string | null;
}

const resolvedDestination = record({
  schemaVersion: one(1),
  productId: id,
  revisionId: id,
  offerId: id,
  variantId: optional(id),
  countryCode: optional(text(2)),
  url: text(4_096),
  domain: text(253),
  domainRevision: text(240),
});

const unavailable = failure('UNAVAILABLE', 'The backend could not answer for a published product.');
const unconfirmed = failure('SELLER_PAGE_UNCONFIRMED', 'The backend did not confirm the page of a seller.');

/** Products as everybody may see them, signed in or not. */
export function createProductService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  return {
    /** The product that an address names, or `missing`. */
    getPublishedProduct(target: BusinessLinkTarget): Promise<ServiceResult<PublishedProduct | 'missing'>> {
      // Addresses are written in any case.
      const businessSlug = target.businessSlug.toLowerCase();
      const productSlug = target.productSlug?.toLowerCase();
      const wanted = {
        target_business_slug: businessSlug,
        target_product_slug: productSlug,
        target_country_code: target.countryCode,
      };
      return ask(
        getClient,
        client => client.rpc('get_public_business_product_v2', wanted),
        unavailable,
        (reply: unknown) => {
          if (reply === null) return 'missing';
          const product = readReply(publishedProduct, reply);
          const isWanted = product?.identity.businessSlug === businessSlug && product.identity.slug === productSlug;
          return isWanted ? product : undefined;
        },
      );
    },

    /**
     * Asks whether the seller's page that a product has shown is still the published one. Its address only counts when the
     * backend says the very same.
     */
    async resolveDestination(wanted: WantedDestination): Promise<ServiceResult<string>> {
      const request = {
        target_product_id: wanted.productId,
        target_revision_id: wanted.revisionId,
        target_offer_id: wanted.offerId,
        target_variant_id: wanted.variantId,
        target_country_code: wanted.countryCode,
        expected_destination_url: wanted.url,
        expected_domain_revision: wanted.domainRevision,
      };
      const answer = await ask(
        getClient,
        client => client.rpc('resolve_public_business_product_destination', request),
        unavailable,
        (reply: unknown) => {
          const found = reply === null ? undefined : readReply(resolvedDestination, reply);
          const isSame = found && isSellerDestinationValid(found) && hasMembers(found, wanted);
          return { isSame };
        },
      );
      if (!answer.ok) return answer;
      return answer.data.isSame ? { ok: true, data: wanted.url } : unconfirmed;
    },
  };
}

/** People are told the domain, so the address has to lie on it. */
export function isSellerDestinationValid({ url, domain, domainRevision }: SellerDestination): boolean {
  const address = URL.parse(url);
  const isPlain = address?.protocol === 'https:' && !address.username && !address.password;
  return isPlain && address.hostname === domain.toLowerCase() && domainRevision.trim() !== '';
}

export type ProductService = ReturnType<typeof createProductService>;

export const productService: ProductService = createProductService(serviceBackend);
