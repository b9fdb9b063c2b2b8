import type { UiLanguageCode } from '#contract/languages.ts';
import { getUiLanguageTag } from '../languages/uiLanguages.ts';
import type { Catalogue, MessageParams } from './catalogue.ts';

const pluralRules = new Map<string, Intl.PluralRules>();

function pluralCategory(locale: UiLanguageCode, count: number): Intl.LDMLPluralRule {
  const tag = getUiLanguageTag(locale);
  const rules = pluralRules.get(tag) ?? new Intl.PluralRules(tag);
  pluralRules.set(tag, rules);
  return rules.select(count);
}

function member(record: object | undefined, name: string): unknown {
  return record && Object.hasOwn(record, name) ? (record as Record<string, unknown>)[name] : undefined;
}

/** Letters that run from right to left, and marks that make others do so. */
const turning = /[\u0590-\u08ff\u202a-\u202e\u2066-\u2069\ufb1d-\ufdff\ufe70-\ufefc]/;

/** Such a name must not change the order of the words and numbers around it, nor end its isolation by a mark of its own. */
function isolate(value: string): string {
  if (!turning.test(value)) return value;
  let open = 0;
  const inside = value.replace(/[\u2066-\u2069]/g, mark => {
    if (mark === '\u2069' && !open) return '';
    open += mark === '\u2069' ? -1 : 1;
    return mark;
  });
  return `\u2068${inside}${'\u2069'.repeat(open + 1)}`;
}

/** Fills `{{name}}`. Without params the text stays as written; a value that is absent leaves nothing behind. */
export function formatPlaceholders(text: string, params?: MessageParams): string {
  if (!params) return text;
  return text.replace(/\{\{([A-Za-z0-9_]+)\}\}/g, (_, name: string) => isolate(String(member(params, name) ?? '')));
}

function pluralForm(entry: object, locale: UiLanguageCode, params: MessageParams | undefined): unknown {
  const other = member(entry, 'other');
  const count = Number(member(params, 'count') ?? Number.NaN);
  if (typeof other !== 'string' || Number.isNaN(count)) return undefined;
  return member(entry, pluralCategory(locale, count)) ?? other;
}

/** The finished text of one entry, or nothing when the catalogue has no usable text for it. */
export function resolveMessage(
  catalogue: Catalogue | undefined,
  key: string,
  locale: UiLanguageCode,
  params?: MessageParams,
): string | undefined {
  const entry = member(catalogue, key);
  const text = typeof entry === 'object' && entry !== null ? pluralForm(entry, locale, params) : entry;
  return typeof text === 'string' && text.trim() ? formatPlaceholders(text, params) : undefined;
}
