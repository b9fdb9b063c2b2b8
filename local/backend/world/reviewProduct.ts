import type { SupabaseClient } from '@supabase/supabase-js';
import type { ProductOwnerWorkspace } from '#business/products/productOwnerWorkspace.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { createProductMediaReviewService } from '#operator/review/productMediaReviewService.ts';
import type { ReviewDecision } from '#operator/review/reviewRecords.ts';

/** What an operator does with a product that was handed in: looks at it, and decides. Answers the state that it has then. */
export async function reviewProduct(
  operator: SupabaseClient,
  { productId, latestRevision }: Pick<ProductOwnerWorkspace, 'productId' | 'latestRevision'>,
  decision: ReviewDecision,
  publicReason: string | null = null,
): Promise<string> {
  if (!latestRevision) throw new Error('Nobody has handed this product in.');
  const service = createProductMediaReviewService({ getClient: () => operator });
  const { data: context } = dataOf(await service.loadContext({ productId, ...latestRevision }));
  const wish = { decision, publicReason, reasonCode: 'looked_at', internalNotes: 'Seen.' };
  return dataOf(await service.decide(context, wish, crypto.randomUUID()));
}
