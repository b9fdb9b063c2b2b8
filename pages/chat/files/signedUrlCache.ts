import { kept } from '#shell/kernel/kept.ts';

/** In seconds. */
const usualLifetime = 3_600;
const largestMargin = 60_000;

type Signing = Promise<string | undefined>;

/** Addresses of private files. An address is forgotten shortly before it ends. */
export function createSignedUrlCache(clock = Date.now) {
  const entries = new Map<string, { url: string; expiresAtMs: number }>();
  const running = new Map<string, Signing>();

  function get(path: string, now = clock()): string | undefined {
    const entry = entries.get(path);
    if (entry && entry.expiresAtMs > now) return entry.url;
    entries.delete(path);
    return undefined;
  }

  function set(path: string, url: string, lifetime = usualLifetime, now = clock()): void {
    const milliseconds = lifetime * 1_000;
    const margin = Math.min(largestMargin, Math.floor(milliseconds / 20));
    entries.set(path, { url, expiresAtMs: now + milliseconds - margin });
  }

  return {
    get,
    set,
    invalidatePath: (path: string): void => void entries.delete(path),
    applyKnown(urls: ReadonlyMap<string, string>, lifetime?: number): void {
      for (const [path, url] of urls) set(path, url, lifetime);
    },
    getInFlight: (path: string): Signing | undefined => running.get(path),
    /** Whoever asks for a path that is being signed waits for the same answer; undefined when it fails. */
    getOrStartInFlight(path: string, load: () => Promise<string | undefined>): Signing {
      const joined = running.get(path);
      if (joined) return joined;
      const signing: Signing = Promise.resolve()
        .then(load)
        .catch(() => undefined)
        .finally(() => running.delete(path));
      running.set(path, signing);
      return signing;
    },
    /** Adds what is known to `urls` and answers the paths that aren't. */
    mergeCached(paths: readonly string[], urls: Map<string, string>, now?: number): string[] {
      return paths.filter(path => {
        const url = get(path, now);
        if (url) urls.set(path, url);
        return !url;
      });
    },
  };
}

export type SignedUrlCache = ReturnType<typeof createSignedUrlCache>;

export const signedUrlCache = kept('signedUrlCache', () => createSignedUrlCache());
