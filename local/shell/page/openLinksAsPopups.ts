/** With a modifier key or the middle button, Chromium would open a link in a browser window of its own. */
export function openLinksAsPopups() {
  const open = (event: MouseEvent) => {
    const link = event.composedPath().find(part => part instanceof HTMLAnchorElement);
    const elsewhere = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey;
    if (!link?.href || !elsewhere || event.defaultPrevented) return;
    event.preventDefault();
    window.open(link.href, '_blank', 'noopener');
  };
  addEventListener('click', open);
  addEventListener('auxclick', open);
}
