/**
 * For what people press beside their text: the cursor stays there, and the next Enter sends the text. Otherwise it would
 * press the same once more, or nothing.
 */
export function keepWriting(event: Pick<MouseEvent, 'target' | 'preventDefault'>): void {
  const isWriting = document.activeElement instanceof HTMLTextAreaElement;
  if (isWriting && !(event.target instanceof HTMLTextAreaElement)) event.preventDefault();
}
