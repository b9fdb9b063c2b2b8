import { fn } from '../../core/module.ts';
import { fail } from '../../core/schema.ts';
import { readOriginal } from '../business/productPictures.ts';
import { business_product_picture_views, describeReview, openRevision } from '../business/productReviews.ts';

/** A picture as its business has brought it, for operators who were allowed to see it. */
export const showOriginal = fn('business-product-root-review-media-v2', (ctx, _, request) => {
  if (request.headers.get('x-zuvan-api-version') !== '1') fail('API_VERSION_UNSUPPORTED');
  const query = new URL(request.url).searchParams;
  const [productId, revisionId, snapshotHash, media_id, context_digest] = [
    ...['productId', 'revisionId', 'snapshotHash', 'mediaId', 'contextDigest'].map(name => query.get(name) ?? ''),
  ] as [string, string, string, string, string];
  const revision = openRevision(ctx, {
    target_product_id: productId,
    target_revision_id: revisionId,
    expected_snapshot_hash: snapshotHash,
    expected_subject_id: ctx.me,
    expected_session_id: ctx.session!,
  });
  if (describeReview(ctx, revision).contextDigest !== context_digest) fail('CONTEXT_STALE');
  const isAllowed = ctx.db(business_product_picture_views).has({ reviewer_id: ctx.me, context_digest, media_id });
  const picture = isAllowed ? readOriginal(ctx, media_id) : undefined;
  if (!picture) return Response.json({ code: 'MEDIA_NOT_AVAILABLE' }, { status: 404 });
  return new Response(new Uint8Array(picture.content), {
    headers: {
      'content-type': picture.type,
      'content-length': `${picture.content.length}`,
      'cache-control': 'no-store',
    },
  });
});
