import { field, flag, id, instant, list, one, optional, record, text, wholeNumber } from '#business/contract/fields.ts';

const kivo = wholeNumber(1);
const tier = one(1, 2, 3, 4, 5);

export const giftGoal = record({
  ...{ goalId: id, name: text(80), targetKivo: kivo, progressKivo: wholeNumber(), createdAt: instant },
  status: one('active', 'completed', 'archived'),
});
/** What a creator and their viewers want to reach together. */
export type GiftGoal = ReturnType<typeof giftGoal>;

/** Nobody's name stands with those who gave without it. */
const given = { giftId: id, publicSender: optional(text(200)), amountKivo: kivo, tier, message: optional(text(200)) };

/** What everybody who watches a stream sees of its gifts. */
export const giftStage = record({
  /** Why nobody can give anything: a code of the backend. */
  barrier: optional(text(60)),
  creatorName: text(200),
  goal: optional(giftGoal),
  /** The latest one that all should see. */
  largeGift: optional(record({ ...given, createdAt: instant })),
});
export type GiftStage = ReturnType<typeof giftStage>;

export const sentGift = record({ giftId: id, amountKivo: kivo });

const receivedGift = record({ ...given, createdAt: instant, firstGift: flag, thanked: flag, pinned: flag });
export type ReceivedGift = ReturnType<typeof receivedGift>;

const giftSettings = record({
  ...{ giftsPaused: flag, effectsOnScreen: flag, goalVisible: flag, hideMessages: flag },
});
export type GiftSettings = ReturnType<typeof giftSettings>;

export const currency = field('a currency', (value): value is string => /^[A-Z]{3}$/.test(String(value)));

/** The gifts of one stream, as only its creator sees them. */
export const receivedGifts = record({
  /** Whether the person can be given anything at all. */
  eligible: flag,
  headerKivo: wholeNumber(),
  /** What the creator has of it, in the smallest unit of the currency. */
  headerAccrualMinor: wholeNumber(),
  ...{ currency, unread: wholeNumber(), giftCount: wholeNumber(), supporterCount: wholeNumber() },
  largestKivo: wholeNumber(),
  chain: record({ level: wholeNumber(0, 5), totalKivo: wholeNumber() }),
  ...{ goal: optional(giftGoal), settings: giftSettings },
  /** The newest first. */
  gifts: list(receivedGift, 200),
});
export type ReceivedGifts = ReturnType<typeof receivedGifts>;
