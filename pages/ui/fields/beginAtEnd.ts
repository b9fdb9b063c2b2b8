/** Lets people write on in a field that has just come up. */
export function beginAtEnd(field: HTMLTextAreaElement | null) {
  // A frame later, as the menu that leads here gives the focus back to where it was.
  requestAnimationFrame(() => {
    field?.focus();
    field?.setSelectionRange(-1, -1);
  });
}
