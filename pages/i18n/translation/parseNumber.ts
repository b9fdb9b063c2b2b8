import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';

const thousands = /^-?[1-9]\d{0,2}([.,\s’'])\d{3}(?:\1\d{3})*(?=$|[.,]\d*$)/u;

/**
 * Takes the marks between thousands out of a number. "1.450" is a thousand and more only for those whose language writes
 * it so. With a fraction behind it, nobody can mean anything else.
 */
export function joinThousands(text: string, locale: UiLanguageCode): string {
  const [whole = '', mark = ''] = thousands.exec(text) ?? [];
  const rest = text.slice(whole.length);
  const group = new Intl.NumberFormat(getUiLanguageTag(locale)).formatToParts(1_000_000).find(isGroup)?.value;
  const isMeant = rest
    ? !rest.startsWith(mark)
    : whole.split(mark).length > 2 || mark === group || !'.,'.includes(mark);
  return whole && isMeant ? whole.replaceAll(mark, '') + rest : text;
}
const isGroup = ({ type }: Intl.NumberFormatPart) => type === 'group';

/** What somebody has typed where something is counted or measured. Not a number for everything else. */
export function parseNumber(text: string, locale: UiLanguageCode): number {
  const written = joinThousands(text.trim(), locale);
  return /^-?(\d+([.,]\d+)?|[.,]\d+)$/.test(written) ? Number(written.replace(',', '.')) : Number.NaN;
}
