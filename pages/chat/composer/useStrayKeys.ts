import { type RefObject, useEffect } from 'react';
import { shortcutService } from '#shell/keyboard/shortcutService.ts';

/** Where letters choose, or belong to another text. */
const ownKeys = '[role="menu"], [role="listbox"], [role="combobox"], [role="dialog"], [role="alertdialog"], aside';

/** Whoever starts to write while no field has the focus means this one, whatever was pressed before. */
export function useStrayKeys(field: RefObject<HTMLTextAreaElement | null>): void {
  useEffect(() => {
    function takeKey({ target, key, altKey, ctrlKey, metaKey, defaultPrevented }: KeyboardEvent) {
      const isWritten = key.length === 1 && key !== ' ' && !altKey && !ctrlKey && !metaKey;
      if (!isWritten || defaultPrevented || shortcutService.isEditableTarget(target)) return;
      if (!(target instanceof Element && target.closest(ownKeys))) field.current?.focus();
    }
    window.addEventListener('keydown', takeKey);
    return () => window.removeEventListener('keydown', takeKey);
  }, [field]);
}
