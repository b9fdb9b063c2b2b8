import { keysOf } from '#core/values/keysOf.ts';

/** Why something is shown to the reader. The backend says it in these sentences, whatever language people read. */
const sentences = {
  followed: 'Bu kişiyi takip ediyorsun.',
  member: 'Bu topluluğa üyesin.',
  category: 'İlgilendiğin kategoride.',
  live: 'Şu anda canlı.',
  preference: 'Tercihlerine uyan bir gönderi.',
} as const;

export type FeedReason = keyof typeof sentences;

const reasons = keysOf(sentences);

/** Undefined for a sentence that nobody has agreed on. */
export const readFeedReason = (sentence: string): FeedReason | undefined =>
  reasons.find(reason => sentences[reason] === sentence);
