/** Keys that are pressed together, in the form that is compared: "Control+Shift+M". People see "Ctrl + Shift + M". */
export type KeyCombination = string;

const modifiers = ['Control', 'Meta', 'Alt', 'Shift'];
const unknownKeys = ['', 'Unidentified', 'Dead', 'Process'];
const aliases: Record<string, string> = {
  Ctrl: 'Control',
  Cmd: 'Meta',
  Command: 'Meta',
  Option: 'Alt',
  ArrowUp: 'Up',
  ArrowDown: 'Down',
  ArrowLeft: 'Left',
  ArrowRight: 'Right',
  ' ': 'Space',
};

const nameKey = (key: string): string => aliases[key] ?? (key.length === 1 ? key.toUpperCase() : key);

/** Reads what people see. The keys stay in the order in which they were written. */
export const parseCombination = (label: string): KeyCombination =>
  label
    .split('+')
    .map(part => nameKey(part.trim()))
    .join('+');

export const showCombination = (combination: KeyCombination): string =>
  combination
    .split('+')
    .map(key => ({ Control: 'Ctrl', Meta: 'Cmd' })[key] ?? key)
    .join(' + ');

/** What is pressed at the moment; empty when it can't be told, and for AltGr, which writes characters. */
export function readCombination(event: KeyboardEvent): KeyCombination {
  if (unknownKeys.includes(event.key) || event.getModifierState('AltGraph')) return '';
  const held = [event.ctrlKey, event.metaKey, event.altKey, event.shiftKey];
  const names = modifiers.filter((_, at) => held[at]);
  return (modifiers.includes(event.key) ? names : [...names, nameKey(toLatin(event))]).join('+');
}

/** A Cyrillic keyboard has no K, but a key in its place. */
export function toLatin({ key, code }: Pick<KeyboardEvent, 'key' | 'code'>): string {
  const isLatin = key.length > 1 || key <= '\u024f';
  return isLatin ? key : (/^Key([A-Z])$/.exec(code)?.[1] ?? key);
}

/** Whether somebody may choose it: Escape alone, or a key with a modifier that doesn't write. */
export function isChoosable(combination: KeyCombination): boolean {
  const keys = combination.split('+');
  const last = keys.at(-1) ?? '';
  if (!last || modifiers.includes(last)) return false;
  return last === 'Escape' || ['Control', 'Meta', 'Alt'].some(modifier => keys.includes(modifier));
}
