/** How gifts look on the picture of a stream. */
export const giftThemes = ['classic', 'neon', 'minimal', 'sunset'] as const;
export type GiftTheme = (typeof giftThemes)[number];
export const giftSizes = ['small', 'medium', 'large'] as const;
export type GiftSize = (typeof giftSizes)[number];

export const mostBannedWords = 40;
export const longestBannedWord = 60;
export const longestThanks = 160;

/** Small letters, and no difference between i and ı: capitals don't show which of them was meant. */
const fold = (text: string): string => text.normalize('NFC').toLocaleLowerCase('tr').replaceAll('ı', 'i');

export function holdsBannedWord(message: string, bannedWords: readonly string[]): boolean {
  const folded = fold(message);
  return bannedWords.some(word => folded.includes(fold(word)));
}

/** `{ad}` stands for who gave something and `{tutar}` for how much, in every language. */
export const fillThanks = (template: string, name: string, amount: string): string =>
  template.replaceAll(/\{(ad|tutar)\}/g, (_, what) => (what === 'ad' ? name : amount));

/** Also as those write them who would like to get past this. */
const markup = /[<>]|&[lg]t;|\bscript\b/i;

export const isThanksTemplate = (template: string): boolean =>
  template.length <= longestThanks && !markup.test(template) && !/[{}]/.test(fillThanks(template, '', ''));
