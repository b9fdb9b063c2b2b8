import { createCopyTable, formatCopy } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

const copy = createCopyTable({
  mention: [
    '{name} mentioned you',
    '{name} senden bahsetti',
    '{name} hat dich erwähnt',
    '{name} te mentionne',
    '{name} te ha mencionado',
    '{name} ti menziona',
    '{name} mencionou-te',
    '{name} heeft je genoemd',
    '{name} wspomina o tobie',
    '{name} упоминает тебя',
  ],
  reply: [
    '{name} replied to you',
    '{name} sana yanıt verdi',
    '{name} hat dir geantwortet',
    '{name} te répond',
    '{name} te ha respondido',
    '{name} ti risponde',
    '{name} respondeu-te',
    '{name} heeft je geantwoord',
    '{name} odpowiada ci',
    '{name} отвечает тебе',
  ],
  reaction: [
    '{name} reacted with {emoji}',
    '{name} {emoji} tepkisi verdi',
    '{name} hat mit {emoji} reagiert',
    '{name} réagit avec {emoji}',
    '{name} ha reaccionado con {emoji}',
    '{name} reagisce con {emoji}',
    '{name} reagiu com {emoji}',
    '{name} heeft gereageerd met {emoji}',
    '{name} reaguje: {emoji}',
    '{name} реагирует: {emoji}',
  ],
});

/** The backend stores these titles as English sentences. */
const stored = [
  ['mention', /^(?<name>.+) mentioned you$/],
  ['reply', /^(?<name>.+) replied to you$/],
  ['reaction', /^(?<name>.+) reacted with (?<emoji>\S+)$/],
] as const;

export const mentionedYou = (locale: UiLanguageCode, name: string): string =>
  formatCopy(copy(locale).mention, { name });

export function translateNoticeTitle(locale: UiLanguageCode, category: string, title: string): string {
  const [kind, sentence] = stored.find(([one]) => one === category) ?? [];
  const parts = sentence?.exec(title)?.groups;
  return kind && parts ? formatCopy(copy(locale)[kind], parts) : title;
}
