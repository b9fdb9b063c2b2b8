import { shortcutService } from '#shell/keyboard/shortcutService.ts';

/** Where the person may be writing. */
export function findField(): HTMLElement | undefined {
  const { activeElement } = document;
  const isField = activeElement instanceof HTMLElement && shortcutService.isEditableTarget(activeElement);
  return isField && !activeElement.matches('[type="checkbox"]') ? activeElement : undefined;
}

export const hasText = (field: HTMLElement | undefined) =>
  !!field && ('value' in field ? field.value : field.textContent) !== '';
