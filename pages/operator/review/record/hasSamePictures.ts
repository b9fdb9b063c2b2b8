import type { ReviewContext, SubmittedContent } from '../reviewRecords.ts';

/** Whether a decision rests on just the pictures that the business has handed in: none may slip by, and none be foreign. */
export function hasSamePictures(
  { media: shown }: Pick<SubmittedContent, 'media'>,
  { media: reviewed }: Pick<ReviewContext, 'media'>,
): boolean {
  const ids = new Set(shown.map(({ id }) => id));
  return ids.size === reviewed.length && reviewed.every(({ mediaId }) => ids.has(mediaId));
}
