import { createCopyTable, formatCopy } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

const copy = createCopyTable({
  mentioned: [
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
});

export const mentionedYou = (locale: UiLanguageCode, name: string): string =>
  formatCopy(copy(locale).mentioned, { name });
