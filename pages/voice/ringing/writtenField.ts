import { shortcutService } from '#shell/keyboard/shortcutService.ts';

/** Where the person may be writing. */
export function findField(): HTMLElement | undefined {
  const { activeElement } = document;
  return activeElement instanceof HTMLElement && shortcutService.isEditableTarget(activeElement)
    ? activeElement
    : undefined;
}

export const hasText = (field: HTMLElement | undefined) =>
  !!field && ('value' in field ? field.value : field.textContent) !== '';
