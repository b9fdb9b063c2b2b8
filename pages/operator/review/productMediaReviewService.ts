import type { Fresh } from '#business/contract/businessCalls.ts';
import { callInSession } from '#business/contract/callInSession.ts';
import { createPersonCalls } from '#business/contract/createPersonCalls.ts';
import type { BackendAddress } from '#core/backend/fetchFunction.ts';
import { isUnclear } from '#core/backend/keepRequestId.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { digestBytes } from '#core/values/digest.ts';
import { type Field, instant, isoToMicroseconds, one, record } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import type { Admission } from '../center/admission.ts';
import { fetchPicture } from './pictures/fetchPicture.ts';
import {
  allowance,
  context,
  evidence,
  type ProductRevision,
  type ProductRevisionIdentity,
  type ProductState,
  productState,
  type ReviewContext,
  type ReviewDecision,
  type ReviewState,
  type RevisionCounts,
  receipt,
  reviewCounts,
  reviewEntry,
  revisionIndex,
  revisionPage,
  type StructuredProduct,
  type SubmittedContent,
} from './reviewRecords.ts';

export interface RevisionPage {
  readonly items: readonly ProductRevision[];
  readonly nextCursor: string | null;
}

/** All that a business has handed in about a product. */
export interface WrittenProduct {
  readonly content: SubmittedContent;
  /** Null for products about which nothing of that kind was written. */
  readonly structured: StructuredProduct | null;
}

export interface OpenRevision {
  readonly revision: ProductRevision;
  readonly written: WrittenProduct;
  /** What everybody sees now, when that is another revision. */
  readonly published: WrittenProduct | undefined;
  /** It is another, and can't be read now: nobody can say what is new. */
  readonly isPublishedUnread: boolean;
}

export interface DecisionWish {
  readonly decision: ReviewDecision;
  readonly reasonCode: string;
  /** For the business. */
  readonly publicReason: string | null;
  /** For other operators. */
  readonly internalNotes: string | null;
}

/** What an operator has before them when they decide, as far as the backend asks for it. */
export interface SeenRevision extends Pick<ReviewContext, 'identity' | 'contextDigest'> {
  readonly media: readonly Pick<ReviewContext['media'][number], 'mediaId'>[];
}

interface Checked<Data> extends Fresh<Data> {
  /** When the backend looked. */
  readonly checkedAt: string;
}

const pageSize = 25;
/** What the desk reads. Whoever may do less, or only for some businesses, can't work there. */
const needed = ['list', 'detail', 'counts', 'revision_index'];
const unsent = failure(
  'SERVER_ERROR',
  'Whether the operator still sees the pictures is unknown, so nothing was decided.',
);
const unreadable = failure('INVALID_RESPONSE', 'A reply about the review of a product is not the one asked for.');

const nameOf = ({ productId, revisionId, snapshotHash }: ProductRevisionIdentity) => ({
  target_product_id: productId,
  target_revision_id: revisionId,
  expected_snapshot_hash: snapshotHash,
});
const isSame = (one: ProductRevisionIdentity, other: ProductRevisionIdentity): boolean =>
  one.productId === other.productId && one.revisionId === other.revisionId && one.snapshotHash === other.snapshotHash;

/** How operators look at what businesses want to publish, and decide about it. */
export function createProductMediaReviewService(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  backend?: BackendAddress,
) {
  const calls = createPersonCalls({ getClient }, 'businessProductMedia');

  async function read<Data>(procedure: string, args: object, data: Field<Data>): Promise<ServiceResult<Checked<Data>>> {
    const envelope = record({ schemaVersion: one(1), source: one('businessProducts'), checkedAt: instant, data });
    const answer = await callInSession(getClient, procedure, args, envelope);
    if (!answer.ok) return answer;
    const { data: reply, until } = answer.data;
    return { ok: true, data: { data: reply.data as Data, checkedAt: reply.checkedAt, until } };
  }

  async function getRevisionEvidence(identity: ProductRevisionIdentity) {
    const answer = await read('get_root_business_product_revision_evidence_v1', nameOf(identity), evidence);
    if (!answer.ok) return answer;
    const { revision, submittedContent: content, structured } = answer.data.data;
    if (!isSame(revision, identity)) return unreadable;
    const written: WrittenProduct = { content, structured: structured.payload };
    return { ok: true, data: { data: { revision, written }, until: answer.data.until } } as const;
  }

  /** The backend notes that the operator sees the picture: nothing is approved unseen. */
  const authorize = ({ identity, contextDigest }: SeenRevision, mediaId: string) =>
    calls.read(
      'authorize_root_business_product_media_review_v2',
      { ...nameOf(identity), target_context_digest: contextDigest, target_media_id: mediaId },
      allowance,
    );

  /**
   * Answers whether the backend has heard it. What it refuses then it refuses again with the decision, and says why.
   */
  async function authorizeAll(seen: SeenRevision): Promise<boolean> {
    for (const { mediaId } of seen.media) {
      if (isUnclear(await authorize(seen, mediaId))) return false;
    }
    return true;
  }

  return {
    async getEntry(): Promise<ServiceResult<Fresh<Admission>>> {
      const answer = await callInSession(getClient, 'get_root_business_operations_entry_v1', {}, reviewEntry);
      if (!answer.ok) return answer;
      const { sources } = answer.data.data;
      const open = sources.filter(
        ({ availability, access, scopes, features }) =>
          availability === 'ready' &&
          access === 'allowed' &&
          scopes.map(({ kind }) => kind).join() === 'global' &&
          needed.every(feature => features.includes(feature)),
      );
      const unready = sources.filter(({ availability }) => availability !== 'ready');
      const name = (some: typeof sources) => some.map(({ route }) => route);
      return { ok: true, data: { data: { open: name(open), unready: name(unready) }, until: answer.data.until } };
    },

    /** How the product itself stands, whatever becomes of what was handed in about it. */
    async getProduct(productId: string): Promise<ServiceResult<Fresh<ProductState>>> {
      const answer = await read('get_root_business_product_v1', { target_product_id: productId }, productState);
      return answer.ok && answer.data.data.productId !== productId ? unreadable : answer;
    },

    getProductCounts: (): Promise<ServiceResult<Checked<RevisionCounts>>> =>
      read('get_root_business_product_counts_v1', { target_state: null }, reviewCounts),

    /** What was handed in, the newest first. */
    async listProductRevisions(
      state: ReviewState | null,
      after: string | null,
    ): Promise<ServiceResult<Fresh<RevisionPage>>> {
      const { submittedAt = null, revisionId = null } = after ? (JSON.parse(after) as Record<string, string>) : {};
      const wanted = {
        target_state: state,
        target_limit: pageSize,
        target_cursor_submitted_at: submittedAt,
        target_cursor_revision_id: revisionId,
      };
      const answer = await read('list_root_business_product_revisions_v1', wanted, revisionPage);
      if (!answer.ok) return answer;
      const { items, nextCursor } = answer.data.data;
      const isNext = (one: ProductRevision) => {
        if (submittedAt === null || revisionId === null) return true;
        const elapsed = isoToMicroseconds(submittedAt) - isoToMicroseconds(one.submittedAt);
        return elapsed > 0 || (elapsed === 0 && one.revisionId < revisionId);
      };
      if (items.some(one => (state && one.state !== state) || !isNext(one))) return unreadable;
      const data = { items, nextCursor: nextCursor && JSON.stringify(nextCursor) };
      return { ok: true, data: { ...answer.data, data } };
    },

    /** What was handed in of one product, the latest first. */
    async listRevisionIndex(productId: string, before: string | null): Promise<ServiceResult<Fresh<RevisionPage>>> {
      const wanted = { target_product_id: productId, target_before_revision_number: before, target_limit: pageSize };
      const answer = await read('list_root_business_product_revision_index_v1', wanted, revisionIndex);
      if (!answer.ok) return answer;
      const { items, nextBeforeRevisionNumber: nextCursor, ...found } = answer.data.data;
      const isNext = items.every(one => before === null || BigInt(one.revisionNumber) < BigInt(before));
      return found.productId === productId && isNext
        ? { ok: true, data: { ...answer.data, data: { items, nextCursor } } }
        : unreadable;
    },

    async open(identity: ProductRevisionIdentity): Promise<ServiceResult<Fresh<OpenRevision>>> {
      const answer = await getRevisionEvidence(identity);
      if (!answer.ok) return answer;
      const { data, until } = answer.data;
      const { productId, publication, revisionId } = data.revision;
      const isOther = publication !== null && publication.revisionId !== revisionId;
      const shown = isOther ? await getRevisionEvidence({ productId, ...publication }) : undefined;
      if (!shown?.ok) {
        return { ok: true, data: { data: { ...data, published: undefined, isPublishedUnread: isOther }, until } };
      }
      const published = shown.data.data.written;
      const found = { ...data, published, isPublishedUnread: false };
      return { ok: true, data: { data: found, until: Math.min(until, shown.data.until) } };
    },

    async loadContext(identity: ProductRevisionIdentity): Promise<ServiceResult<Fresh<ReviewContext>>> {
      const procedure = 'get_root_business_product_media_review_context_v2';
      const answer = await calls.read(procedure, nameOf(identity), context);
      return answer.ok && !isSame(answer.data.data.identity, identity) ? unreadable : answer;
    },

    /** One picture as the business has brought it. Whatever else comes in its place doesn't count. */
    async loadPicture(seen: ReviewContext, mediaId: string): Promise<ServiceResult<File>> {
      const allowed = await authorize(seen, mediaId);
      if (!allowed.ok) return allowed;
      const { sha256, mimeType, ...named } = allowed.data.data;
      const known = seen.media.find(one => one.mediaId === mediaId);
      if (named.mediaId !== mediaId || known?.sha256 !== sha256) return unreadable;
      const query = new URLSearchParams({ ...seen.identity, mediaId, contextDigest: seen.contextDigest });
      const content = await fetchPicture(getClient, query, backend);
      if (!content.ok) return content;
      const isMeant = (await digestBytes(content.data)) === sha256;
      return isMeant ? { ok: true, data: new File([content.data], mediaId, { type: mimeType }) } : unreadable;
    },

    /** Answers the state that the revision has then. */
    async decide(
      seen: SeenRevision,
      wish: DecisionWish,
      requestId: string,
      /** The same may have been recorded already. */
      isRepeated = false,
    ): Promise<ServiceResult<string>> {
      const decide = () =>
        calls.change(
          'review_root_business_product_media_revision_v2',
          {
            ...nameOf(seen.identity),
            target_context_digest: seen.contextDigest,
            target_request_id: requestId,
            target_decision: wish.decision,
            target_reason_code: wish.reasonCode,
            target_public_reason: wish.publicReason,
            target_internal_notes: wish.internalNotes,
          },
          receipt,
        );
      // It may be too long ago that the pictures were opened.
      if (wish.decision === 'approved' && !isRepeated && !(await authorizeAll(seen))) return unsent;
      let answer = await decide();
      if (isRepeated && !answer.ok && answer.error.code === 'MEDIA_REVIEW_CONTEXT_REQUIRED') {
        if (!(await authorizeAll(seen))) return unsent;
        answer = await decide();
      }
      if (!answer.ok) return answer;
      const { applied, current } = answer.data;
      const approved = wish.decision === 'approved' ? seen.media.map(({ mediaId }) => mediaId) : [];
      const isWanted =
        applied.requestId === requestId &&
        applied.decision === wish.decision &&
        applied.contextDigest === seen.contextDigest &&
        isSame(applied.identity, seen.identity) &&
        applied.approvedMediaIds.toSorted().join() === approved.toSorted().join();
      return isWanted ? { ok: true, data: current.revisionState } : unreadable;
    },
  };
}

export const productMediaReviewService = createProductMediaReviewService(serviceBackend);
