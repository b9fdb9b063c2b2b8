import type { ServiceBackend } from '#core/backend/serviceBackend.ts';

export const profileMediaBucket = 'profile-media';

/** In seconds. */
const lifetime = 3_600;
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
    const answer = await getClient()?.storage.from(profileMediaBucket).createSignedUrls(paths, lifetime);
    const until = clock() + lifetime * 1_000 - margin;
    for (const { path, signedUrl, error } of answer?.data ?? []) {
      if (path && signedUrl && !error) known.set(path, { url: signedUrl, until });
    }
    return Boolean(answer?.data);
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
