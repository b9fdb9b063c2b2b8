import type { SupabaseClient } from '@supabase/supabase-js';
import { attachmentBucket, usualLifetime } from '../attachmentSigning.ts';
import type { MessageAttachment } from '../messageAttachment.ts';
import type { SignedUrlCache } from '../signedUrlCache.ts';

/** For screens with twice as many pixels as a message is wide. */
const shownSize = { width: 1_280, height: 1_280, resize: 'contain' } as const;
/** Pictures with fewer are shown as they are. */
const mostPixels = 2_000_000;

/** One whose size nobody has read may be of any. Animated pictures would stand still. */
const isLarge = ({ attachmentType, mimeType, width, height }: MessageAttachment): boolean =>
  attachmentType === 'image' && mimeType !== 'image/gif' && !(width && height && width * height <= mostPixels);

/**
 * Finds addresses under which the storage gives large pictures in a small size, by their paths: a reader's window would
 * need seconds and gigabytes to draw them whole. The storage signs these one by one.
 */
export const createSmallVersionResolver =
  (addresses: SignedUrlCache) =>
  async (client: SupabaseClient, files: readonly MessageAttachment[]): Promise<ReadonlyMap<string, string>> => {
    const urls = new Map<string, string>();
    const sign = async (key: string, path: string) => {
      const bucket = client.storage.from(attachmentBucket);
      const { data } = await bucket.createSignedUrl(path, usualLifetime, { transform: shownSize });
      if (data) addresses.set(key, data.signedUrl);
      return data?.signedUrl;
    };
    await Promise.all(
      files.filter(isLarge).map(async ({ storagePath }) => {
        const key = `small:${storagePath}`;
        const url = addresses.get(key) ?? (await addresses.getOrStartInFlight(key, () => sign(key, storagePath)));
        if (url) urls.set(storagePath, url);
      }),
    );
    return urls;
  };
