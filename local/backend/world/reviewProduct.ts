import type { SupabaseClient } from '@supabase/supabase-js';
import { createMemberCalls } from '#business/contract/createMemberCalls.ts';
import type { OwnProduct } from '#business/products/ownProduct.ts';
import { dataOf } from '#core/values/dataOf.ts';

/** What an operator does with a product that was handed in: looks at it, and decides. Answers the state that it has then. */
export async function reviewProduct(
  operator: SupabaseClient,
  { productId, latestRevision }: Pick<OwnProduct, 'productId' | 'latestRevision'>,
  target_decision: 'approved' | 'requires_changes' | 'rejected' | 'suspended',
  target_public_reason: string | null = null,
): Promise<string> {
  const call = createMemberCalls({ getClient: () => operator });
  const revision = {
    ...{ target_product_id: productId, target_revision_id: latestRevision?.revisionId },
    expected_snapshot_hash: latestRevision?.snapshotHash,
  };
  const seen = await call(
    'get_root_business_product_media_review_context_v2',
    revision,
    reply => reply as { data: { contextDigest: string } },
  );
  const decision = {
    ...{ target_decision, target_public_reason, target_reason_code: 'looked_at', target_internal_notes: 'Seen.' },
    ...{ target_context_digest: dataOf(seen).data.contextDigest, target_request_id: crypto.randomUUID() },
  };
  const decided = await call(
    'review_root_business_product_media_revision_v2',
    { ...revision, ...decision },
    reply => reply as { data: { current: { revisionState: string } } },
  );
  return dataOf(decided).data.current.revisionState;
}
