import { digest, exactRecord, id, instant, one, optional, type ValueOf, version } from '#core/values/replyFields.ts';
import { storedCore, upTo } from './productCore.ts';
import { productEditors, productPublishers } from './productRoles.ts';
import { structuredProductDetails } from './structuredProductDetails.ts';

export const revisionStates = [
  'submitted',
  'requires_changes',
  'rejected',
  'approved',
  'suspended',
  'published',
] as const;
export const publicationStates = ['published', 'unlisted', 'suspended', 'archived'] as const;

export const isOlder = (one: string, other: string): boolean => BigInt(one) < BigInt(other);

/** A product as its business writes it, with what became of it. */
export const productOwnerWorkspace = exactRecord({
  kind: one('product_owner_workspace'),
  organizationId: id,
  productId: id,
  membershipRole: one(...productEditors),
  draft: exactRecord({ version, basePublishedRevisionId: optional(id), fields: storedCore }),
  structured: exactRecord({ state: one('not_supplied', 'provided'), payload: optional(structuredProductDetails) }),
  /** What was last handed in to be looked at. */
  latestRevision: optional(
    exactRecord({
      revisionId: id,
      revisionNumber: version,
      snapshotHash: digest,
      draftVersion: version,
      state: one(...revisionStates),
      submittedAt: instant,
      publicReason: optional(upTo(20_000)),
    }),
  ),
  /** What everybody sees. */
  publication: optional(
    exactRecord({
      revisionId: id,
      snapshotHash: digest,
      version,
      state: one(...publicationStates),
      publishedAt: instant,
    }),
  ),
});

export type ProductOwnerWorkspace = ValueOf<typeof productOwnerWorkspace>;

export type ProductStanding = 'published' | 'review' | 'approved' | 'changes' | 'rejected' | 'unlisted' | 'draft';

const standings = {
  submitted: 'review',
  approved: 'approved',
  requires_changes: 'changes',
  rejected: 'rejected',
} as const;

/** In one word how far a product is. */
export function productCardState({ publication, latestRevision }: ProductOwnerWorkspace): ProductStanding {
  if (publication?.state === 'published') return 'published';
  const state = latestRevision?.state;
  if (state && state in standings) return standings[state as keyof typeof standings];
  return publication || state === 'suspended' ? 'unlisted' : 'draft';
}

/** Whether the latest revision says all that the draft says. */
const isCovered = ({ draft, latestRevision }: ProductOwnerWorkspace): boolean =>
  latestRevision?.draftVersion === draft.version;

export const canSubmit = (product: ProductOwnerWorkspace): boolean =>
  product.draft.version !== '0' && !isCovered(product);

export const isShownToAll = ({ latestRevision, publication }: ProductOwnerWorkspace): boolean =>
  publication?.state === 'published' && publication.revisionId === latestRevision?.revisionId;

export function canPublish(product: ProductOwnerWorkspace): boolean {
  const { latestRevision, publication, membershipRole } = product;
  return (
    isCovered(product) &&
    ['approved', 'published'].includes(latestRevision?.state ?? '') &&
    productPublishers.some(role => role === membershipRole) &&
    !['suspended', 'archived'].includes(publication?.state ?? '') &&
    !isShownToAll(product)
  );
}
