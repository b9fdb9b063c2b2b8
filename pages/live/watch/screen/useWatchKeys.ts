import { useEffect, useEffectEvent } from 'react';
import { toLatin } from '#shell/keyboard/keyCombination.ts';
import { isAnyLayerOpen } from '#ui/surroundings/layerStack.ts';

/** There a letter is a letter, or chooses something. Whoever has just moved the volume goes on with the keys. */
const fields =
  'input:not([type="range"]), textarea, select, [contenteditable], [role="listbox"], [role="combobox"], [role="menu"]';

/** Single letters for what people do most while they watch. They rest while somebody writes or chooses. */
export function useWatchKeys(keys: Readonly<Record<string, (() => void) | undefined>>): void {
  const press = useEffectEvent((event: KeyboardEvent) => {
    const isCommand = event.ctrlKey || event.metaKey || event.altKey || event.isComposing || event.defaultPrevented;
    if (isCommand || isAnyLayerOpen() || (event.target instanceof Element && event.target.closest(fields))) return;
    if (event.repeat) return;
    const key = toLatin(event).toLowerCase();
    if (Object.hasOwn(keys, key)) keys[key]?.();
  });
  useEffect(() => {
    window.addEventListener('keydown', press);
    return () => window.removeEventListener('keydown', press);
  }, []);
}
