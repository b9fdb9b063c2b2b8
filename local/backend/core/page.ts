/** Text for the inside of a page and of its attributes. */
export function escapeText(text: string): string {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}

/** Nothing else on this machine may know whose links these are. */
const openLinks = `<script>
  addEventListener('click', event => {
    const link = event.target.closest('a[href^="zuvan:"]');
    if (!link) return;
    event.preventDefault();
    location.href = '/open?link=' + encodeURIComponent(link.href);
  });
</script>`;

/** A page for the browser, in place of one that another service has. `content` is HTML. */
export function renderPage(title: string, content: string): string {
  return `<!doctype html><html lang="en"><meta charset="utf-8"><title>${escapeText(title)}</title>
    <style>
      body { font: 16px/1.5 system-ui; margin: 2rem auto; padding: 0 1rem; max-width: 50rem; overflow-wrap: anywhere }
      button, input { font: inherit; padding: 0.4rem 0.8rem }
    </style>
    <h1>${escapeText(title)}</h1>${content}${openLinks}</html>`;
}
