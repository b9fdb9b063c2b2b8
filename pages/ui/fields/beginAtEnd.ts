/** Lets people write on in a field that has just come up. */
export function beginAtEnd(field: HTMLTextAreaElement | null) {
  const begin = () => {
    field?.focus();
    field?.setSelectionRange(-1, -1);
  };
  // At once for the next key; and a frame later, as a menu that leads here gives the focus back to where it was.
  begin();
  requestAnimationFrame(begin);
}
