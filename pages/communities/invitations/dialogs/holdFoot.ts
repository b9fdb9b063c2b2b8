/** In pixels: as much as other dialogs leave free above them. */
const gap = 28;

/** Lets a dialog grow upwards from now on, so that the buttons at its foot stay under the pointer. */
export function holdFoot(inside: Element | null): void {
  const dialog = inside?.closest<HTMLElement>('.ui-dialog');
  if (!dialog) return;
  const below = Math.round(window.innerHeight - dialog.getBoundingClientRect().bottom);
  dialog.style.marginBottom = `${below}px`;
  dialog.style.maxHeight = `calc(100vh - ${below + gap}px)`;
}
