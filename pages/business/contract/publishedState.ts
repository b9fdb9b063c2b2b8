import { digest, exactRecord, id, instant, optional, type RecordOf, text } from '#core/values/replyFields.ts';

const taxonomy = exactRecord({
  revisionId: id,
  snapshotHash: digest,
  publicationVersion: text(19),
  publishedAt: instant,
});

/** Says in each answer about a page which products and categories it was made from. */
export const publishedState = { scopeDigest: digest, taxonomy: optional(taxonomy) };

/** The same for all answers between two changes. */
export const nameState = ({ scopeDigest, taxonomy }: RecordOf<typeof publishedState>): string =>
  `${scopeDigest} ${taxonomy?.snapshotHash}`;
