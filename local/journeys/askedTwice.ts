import type { Page } from 'playwright-core';

/** In milliseconds. What is asked for later may have changed: some screens look every few seconds. */
const soon = 1_000;

/** Follows what a page asks its backend. The answer names what it has asked twice within a moment since the last time. */
export function followRequests(page: Page, backend: string): () => string[] {
  const asked: { readonly what: string; readonly at: number }[] = [];
  let begun = 0;
  // A new page knows nothing of what the last one has asked.
  page.on('request', request => {
    if (request.isNavigationRequest()) begun = Date.now();
  });
  page.on('requestfinished', request => {
    const method = request.method();
    if (!request.url().startsWith(backend) || method === 'OPTIONS') return;
    const address = decodeURIComponent(request.url().slice(backend.length));
    // By the browser's own clock, as the news of two requests may come together on a busy machine.
    asked.push({ what: `${method} ${address} ${request.postData() ?? ''}`, at: request.timing().startTime });
  });
  return () => {
    const last = new Map<string, number>();
    const twice = new Set<string>();
    for (const { what, at } of asked
      .splice(0)
      .filter(one => one.at > begun)
      .sort((one, other) => one.at - other.at)) {
      if (at - (last.get(what) ?? Number.NEGATIVE_INFINITY) < soon) twice.add(what);
      last.set(what, at);
    }
    return [...twice];
  };
}
