const offlineCache = /(^|-)(precache|runtime)(-|$)/;
const keptAsset =
  /^\/(assets\/[^/]+-[\w-]{8,}\.(js|css|woff2?|png|webp|avif|svg|ico)|brand\/icons\/(32x32|256x256|512x512)\.png|favicon\.ico)$/;

/** Leaves nothing in the browser build's offline caches but the application's own files. */
export async function pruneWebCaches(): Promise<void> {
  if (!globalThis.caches) return;
  for (const name of (await caches.keys()).filter(name => offlineCache.test(name))) {
    const cache = await caches.open(name);
    for (const request of await cache.keys()) {
      const { origin, pathname } = new URL(request.url);
      if (origin !== location.origin || !keptAsset.test(pathname)) await cache.delete(request);
    }
  }
}
