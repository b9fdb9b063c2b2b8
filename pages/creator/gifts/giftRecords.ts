import { field, flag, id, instant, list, one, optional, record, text, wholeNumber } from '#core/values/replyFields.ts';
import { giftSizes, giftThemes, longestBannedWord, longestThanks, mostBannedWords } from './giftChoices.ts';

const kivo = wholeNumber(1);
const tier = one(1, 2, 3, 4, 5);

export const giftGoal = record({
  goalId: id,
  name: text(80),
  targetKivo: kivo,
  progressKivo: wholeNumber(),
  createdAt: instant,
  status: one('active', 'completed', 'archived'),
});
/** What a creator and their viewers want to reach together. */
export type GiftGoal = ReturnType<typeof giftGoal>;

/** Nobody's name stands with those who gave without it. */
const given = { giftId: id, publicSender: optional(text(200)), tier, message: optional(text(200)), createdAt: instant };

/** One that all should see. Creators may keep to themselves how much it was. */
const shownGift = record({ ...given, amountKivo: optional(kivo) });
export type ShownGift = ReturnType<typeof shownGift>;
const giftLook = record({ theme: one(...giftThemes), size: one(...giftSizes), hasSound: flag });
export type GiftLook = ReturnType<typeof giftLook>;

/** What everybody who watches a stream sees of its gifts. */
export const giftStage = record({
  /** Why nobody can give anything: a code of the backend. */
  barrier: optional(text(60)),
  creatorName: text(200),
  goal: optional(giftGoal),
  look: giftLook,
  /** Those of the last minutes, the oldest first. */
  largeGifts: list(shownGift, 20),
});
export type GiftStage = ReturnType<typeof giftStage>;

export const sentGift = record({ giftId: id, amountKivo: kivo });

const receivedGift = record({ ...given, amountKivo: kivo, firstGift: flag, thanked: flag, pinned: flag });
export type GiftRowView = ReturnType<typeof receivedGift>;

export const giftSettings = record({
  giftsPaused: flag,
  effectsOnScreen: flag,
  goalVisible: flag,
  hideMessages: flag,
  /** Of large gifts, on the picture. */
  effectSound: flag,
  effectSize: one(...giftSizes),
  theme: one(...giftThemes),
  /** From viewers. */
  hideAmounts: flag,
  hideSupporterList: flag,
  /** The smallest gift in the creator's own list. */
  minDisplayKivo: kivo,
  bannedWords: list(text(longestBannedWord), mostBannedWords),
  /** See `fillThanks`. Empty for creators who thank everybody in person. */
  autoThankTemplate: text(longestThanks),
  autoThankMinKivo: kivo,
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
  currency,
  unread: wholeNumber(),
  giftCount: wholeNumber(),
  supporterCount: wholeNumber(),
  largestKivo: wholeNumber(),
  chain: record({ level: wholeNumber(0, 5), totalKivo: wholeNumber() }),
  goal: optional(giftGoal),
  settings: giftSettings,
  /** The newest first. */
  gifts: list(receivedGift, 200),
});
export type SessionGiftView = ReturnType<typeof receivedGifts>;
