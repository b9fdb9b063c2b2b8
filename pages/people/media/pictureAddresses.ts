import type { ServiceBackend } from '#core/backend/serviceBackend.ts';

export const PROFILE_MEDIA_BUCKET = 'profile-media';

/** In seconds. */
const lifetime = 3_600;
/** Covers are stored in this size. Whoever uploads past the application could store one that stops a reader's window. */
const coverSize = { width: 1_600, height: 500, resize: 'contain' } as const;
/** An address so near to its end is asked for anew. In milliseconds. */
const margin = 120_000;

export interface PictureAddress {
  readonly url: string;
  readonly until: number;
}

export interface PictureAddresses {
  /** Without those that can't be shown; undefined when nobody answers. */
  sign(paths: readonly string[]): Promise<ReadonlyMap<string, PictureAddress> | undefined>;
}

/**
 * Addresses under which private pictures load for a while. A picture keeps its address until that ends, so that no window
 * loads it twice. What many faces need is asked for together: while one request is under way, the next one gathers.
 */
export function createPictureAddresses(
  { getClient }: Pick<ServiceBackend, 'getClient'>,
  clock: () => number,
): PictureAddresses {
  const known = new Map<string, PictureAddress>();
  const wanted = new Set<string>();
  let last = Promise.resolve(true);
  let next: Promise<boolean> | undefined;

  const isKnown = (path: string) => (known.get(path)?.until ?? 0) > clock();

  async function request(): Promise<boolean> {
    next = undefined;
    const paths = [...wanted];
    wanted.clear();
    for (const path of known.keys()) if (!isKnown(path)) known.delete(path);
    const bucket = getClient()?.storage.from(PROFILE_MEDIA_BUCKET);
    if (!bucket) return false;
    const until = clock() + lifetime * 1_000 - margin;
    const keep = (path: string, url: string) => known.set(path, { url, until });
    // The storage signs small versions one by one.
    const covers = paths.filter(path => path.startsWith('covers/'));
    const others = paths.filter(path => !covers.includes(path));
    const [isAnswered] = await Promise.all([
      others.length === 0 ||
        bucket.createSignedUrls(others, lifetime).then(({ data }) => {
          for (const { path, signedUrl, error } of data ?? []) if (path && signedUrl && !error) keep(path, signedUrl);
          return data !== null;
        }),
      ...covers.map(async path => {
        const { data } = await bucket.createSignedUrl(path, lifetime, { transform: coverSize });
        if (data) keep(path, data.signedUrl);
      }),
    ]);
    return isAnswered;
  }

  return {
    async sign(paths) {
      const missing = paths.filter(path => !isKnown(path));
      for (const path of missing) wanted.add(path);
      if (missing.length) {
        next ??= last = last.then(request);
        if (!(await next)) return undefined;
      }
      return new Map(paths.flatMap(path => (isKnown(path) ? [[path, known.get(path)!]] : [])));
    },
  };
}
