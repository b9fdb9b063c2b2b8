import type { UiLanguageCode } from '#contract/languages.ts';
import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** What stands on the keys. */
const keyNames = createTextGroup('navigation', 'key');

const arrows: Record<string, string> = { Up: '↑', Down: '↓', Left: '←', Right: '→' };

/** A shortcut such as "Ctrl + Up" as it reads on a keyboard of the language. */
export function formatShortcutLabel(locale: UiLanguageCode, label: string): string {
  const names: Readonly<Record<string, string>> = keyNames(locale);
  return label
    .split(' + ')
    .map(key => arrows[key] ?? names[key] ?? key)
    .join(' + ');
}
