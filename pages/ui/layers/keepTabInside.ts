const focusable = 'a[href], button, input, select, textarea, [tabindex], [contenteditable="true"]';

/** The Tab key reaches one radio button of a group: the chosen one, if there is one. */
function isPassedOver(element: HTMLElement, layer: HTMLElement): boolean {
  if (!(element instanceof HTMLInputElement) || element.type !== 'radio' || element.checked) return false;
  const chosen = layer.querySelectorAll<HTMLInputElement>('input[type="radio"]:checked');
  return Array.from(chosen).some(({ name }) => name === element.name);
}

export const findTabStops = (layer: HTMLElement): HTMLElement[] =>
  Array.from(layer.querySelectorAll<HTMLElement>(focusable)).filter(
    element =>
      element.tabIndex >= 0 &&
      !element.matches(':disabled') &&
      !element.closest('[hidden], [inert]') &&
      !isPassedOver(element, layer),
  );

interface TabKey {
  readonly key: string;
  readonly shiftKey: boolean;
  preventDefault(): void;
}

/** Leads from the last control of a layer to its first, and back; from elsewhere into it. */
export function keepTabInside(event: TabKey, layer: HTMLElement): void {
  if (event.key !== 'Tab') return;
  const stops = findTabStops(layer);
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  if (document.activeElement !== from && layer.contains(document.activeElement)) return;
  event.preventDefault();
  (to ?? layer).focus();
}
