import type { WebContents } from 'electron';

/**
 * Calls `end` when a page closes, breaks down or gives way to another, until the answer is called. A navigation that only
 * begins doesn't count: one to another site opens the browser and leaves the page where it is.
 */
export function onPageGone(page: WebContents, end: () => void): () => void {
  page.on('did-navigate', end);
  page.on('render-process-gone', end);
  page.on('destroyed', end);
  return () => {
    page.off('did-navigate', end);
    page.off('render-process-gone', end);
    page.off('destroyed', end);
  };
}
