import type { UiLanguageCode } from '#contract/languages.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';

/** The backend stores these titles as English sentences. */
const stored = [
  ['mention', /^(?<name>.+) mentioned you$/],
  ['reply', /^(?<name>.+) replied to you$/],
  ['reaction', /^(?<name>.+) reacted with (?<emoji>\S+)$/],
] as const;

export const mentionedYou = (locale: UiLanguageCode, name: string): string =>
  createTranslator('notifications', locale)('title.mention', { name });

export function translateNoticeTitle(locale: UiLanguageCode, category: string, title: string): string {
  const [kind, sentence] = stored.find(([one]) => one === category) ?? [];
  const { name, emoji } = sentence?.exec(title)?.groups ?? {};
  return kind && name ? createTranslator('notifications', locale)(`title.${kind}`, { name, emoji }) : title;
}
