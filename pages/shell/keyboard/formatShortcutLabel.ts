import { createCopyTable } from '#i18n/copy/copyTable.ts';
import type { UiLanguageCode } from '#i18n/languages/uiLanguages.ts';

/** What stands on the keys. */
const keyNames = createCopyTable({
  Ctrl: ['Ctrl', 'Ctrl', 'Strg', 'Ctrl', 'Ctrl', 'Ctrl', 'Ctrl', 'Ctrl', 'Ctrl', 'Ctrl'],
  Shift: ['Shift', 'Shift', 'Umschalt', 'Maj', 'Mayús', 'Maiusc', 'Shift', 'Shift', 'Shift', 'Shift'],
  Escape: ['Esc', 'Esc', 'Esc', 'Échap', 'Esc', 'Esc', 'Esc', 'Esc', 'Esc', 'Esc'],
  Space: ['Space', 'Boşluk', 'Leertaste', 'Espace', 'Espacio', 'Spazio', 'Espaço', 'Spatie', 'Spacja', 'Пробел'],
  Enter: ['Enter', 'Enter', 'Eingabe', 'Entrée', 'Intro', 'Invio', 'Enter', 'Enter', 'Enter', 'Enter'],
  Delete: ['Delete', 'Delete', 'Entf', 'Suppr', 'Supr', 'Canc', 'Delete', 'Delete', 'Delete', 'Delete'],
});

const arrows: Record<string, string> = { Up: '↑', Down: '↓', Left: '←', Right: '→' };

/** A shortcut such as "Ctrl + Up" as it reads on a keyboard of the language. */
export function formatShortcutLabel(locale: UiLanguageCode, label: string): string {
  const names: Readonly<Record<string, string>> = keyNames(locale);
  return label
    .split(' + ')
    .map(key => arrows[key] ?? names[key] ?? key)
    .join(' + ');
}
