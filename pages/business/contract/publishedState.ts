import { digest, exactRecord, id, instant, optional, text, type ValueOf } from '#core/values/replyFields.ts';

const taxonomy = exactRecord({
  revisionId: id,
  snapshotHash: digest,
  publicationVersion: text(19),
  publishedAt: instant,
});

/** Says in each answer about a page which products and categories it was made from. */
export const publishedState = { scopeDigest: digest, taxonomy: optional(taxonomy) };

interface PublishedState {
  readonly scopeDigest: string;
  readonly taxonomy: ValueOf<typeof taxonomy> | null;
}

/** The same for all answers between two changes. */
export const nameState = ({ scopeDigest, taxonomy }: PublishedState): string =>
  `${scopeDigest} ${taxonomy?.snapshotHash}`;
