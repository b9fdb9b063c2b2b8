const takesText = (element: EventTarget | null) =>
  element instanceof HTMLTextAreaElement || (element instanceof HTMLInputElement && element.type === 'text');

/**
 * For what people press beside their text: the cursor stays there, and the next Enter sends the text. Otherwise it would
 * press the same once more, or nothing.
 */
export function keepWriting(event: Pick<MouseEvent, 'target' | 'preventDefault'>): void {
  if (takesText(document.activeElement) && !takesText(event.target)) event.preventDefault();
}
