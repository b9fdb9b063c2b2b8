import { getUiLanguageTag, type UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** What the service has opened. */
export const kivoGiftGates = { live_gifts_enabled: false };

export const giftPresetAmounts = [100, 500, 1_000, 5_000, 10_000] as const;
const largestGift = 100_000;

/** What somebody typed as an amount of whole Kivo, with or without marks between the thousands. */
export function parseGiftAmount(
  typed: string,
): { readonly ok: true; readonly amount: number } | { readonly ok: false } {
  const written = typed.trim();
  if (!/^(?:\d+|\d{1,3}(?:[.,\s]\d{3})+)$/.test(written)) return { ok: false };
  const amount = Number(written.replace(/\D/g, ''));
  return amount >= 1 && amount <= largestGift ? { ok: true, amount } : { ok: false };
}

/** From 1 to 5, as the texts `tier.1` to `tier.5` name them. */
export function giftTier(amount: number): 1 | 2 | 3 | 4 | 5 {
  if (amount >= 10_000) return 5;
  if (amount >= 5_000) return 4;
  if (amount >= 1_000) return 3;
  return amount >= 100 ? 2 : 1;
}

/** Words go with gifts that aren't tiny, and longer ones with large gifts. */
export const giftMessagePolicy = (amount: number) => ({
  enabled: amount >= 500,
  maxChars: amount >= 5_000 ? 200 : 100,
});

/** So much nobody gives by a slip of the finger. */
export const giftNeedsConfirmation = (amount: number): boolean => amount >= 5_000;

export const formatKivoAmount = (amount: number, locale: UiLanguageCode): string =>
  `${amount.toLocaleString(getUiLanguageTag(locale))} Kivo`;

interface GiftSituation {
  readonly ageBand?: string | undefined;
  /** Whether the creator may earn. Most viewers' pages don't know. */
  readonly monetization?: string | undefined;
  readonly paused?: boolean | undefined;
  readonly giftsEnabled: boolean;
}

const minors = ['13_15', '16_17', 'UNDER_18'];

/** "hidden" offers nothing, "open" lets somebody give, and with any other word they are told why they can't. */
export function giftLauncherState({
  ageBand = 'UNKNOWN',
  monetization = 'unknown',
  paused,
  giftsEnabled,
}: GiftSituation) {
  if (monetization === 'ineligible' || paused) return 'hidden';
  if (minors.includes(ageBand)) return 'guardian';
  return giftsEnabled ? 'open' : 'closed';
}
