/** Text for the inside of a page and of its attributes. */
export function escapeText(text: string): string {
  return text.replace(/[&<>"']/g, character => `&#${character.charCodeAt(0)};`);
}

/** A page for the browser, in place of one that another service has. `content` is HTML. */
export function renderPage(title: string, content: string): string {
  return `<!doctype html><html lang="en"><meta charset="utf-8"><title>${escapeText(title)}</title>
    <style>
      body { font: 16px/1.5 system-ui; margin: 2rem auto; padding: 0 1rem; max-width: 50rem; overflow-wrap: anywhere }
      button, input { font: inherit; padding: 0.4rem 0.8rem }
    </style>
    <h1>${escapeText(title)}</h1>${content}</html>`;
}
