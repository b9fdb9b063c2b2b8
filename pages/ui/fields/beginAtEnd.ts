/** Lets people write on in a field that has just come up, unless they are busy elsewhere. */
export function beginAtEnd(field: HTMLTextAreaElement | null, isFocusFree = () => true) {
  const begin = () => {
    if (!isFocusFree()) return;
    field?.focus();
    field?.setSelectionRange(-1, -1);
  };
  // At once for the next key; and a frame later, as a menu or dialog that leads here gives the focus back to where it was.
  begin();
  requestAnimationFrame(begin);
}
