import type { UiLanguageCode } from '#contract/languages.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';

/** What one Kivo is worth to whoever is given it, in hundredths of a lira. */
export const creatorMinorOfKivo = 10;

export const giftPresetAmounts = [100, 500, 1_000, 5_000, 10_000] as const;
export const largestGift = 100_000;

export const isGiftAmount = (amount: number): boolean =>
  Number.isSafeInteger(amount) && amount >= 1 && amount <= largestGift;

/** As the texts `tier.1` to `tier.5` name them. */
export type GiftTier = 1 | 2 | 3 | 4 | 5;

export function giftTier(amount: number): GiftTier {
  if (amount >= 10_000) return 5;
  if (amount >= 5_000) return 4;
  if (amount >= 1_000) return 3;
  return amount >= 100 ? 2 : 1;
}

/** What a whole stream has to be given for each of its levels. */
const chainSteps = [500, 2_000, 5_000, 10_000, 25_000];

export const chainLevel = (totalKivo: number): number => chainSteps.filter(step => totalKivo >= step).length;

/** What the next level takes; the last one once all are reached. */
export const nextChainStep = (totalKivo: number): number =>
  chainSteps.find(step => step > totalKivo) ?? chainSteps.at(-1)!;

/** Words go with gifts that aren't tiny, and longer ones with large gifts. */
export const giftMessagePolicy = (amount: number) => ({
  enabled: amount >= 500,
  maxChars: amount >= 5_000 ? 200 : 100,
});

/** So much nobody gives by a slip of the finger. */
export const giftNeedsConfirmation = (amount: number): boolean => amount >= 5_000;

export const formatKivoAmount = (amount: number, locale: UiLanguageCode): string =>
  `${writeNumber(amount, locale)} Kivo`;

/** From the backend's code: "hidden" offers nothing, "open" lets somebody give, and the others are told why they can't. */
export function giftLauncherState(barrier: string | null) {
  if (barrier === null) return 'open';
  if (barrier === 'GUARDIAN_REQUIRED') return 'guardian';
  return barrier === 'GIFTS_NOT_OPEN' ? 'closed' : 'hidden';
}
