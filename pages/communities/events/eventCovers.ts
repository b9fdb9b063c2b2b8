import { ask } from '#core/backend/ask.ts';
import { readOwnId, type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { uploadOnce } from '#core/backend/uploadOnce.ts';
import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { shrinkPicture } from '#core/values/shrinkPicture.ts';

const endings: Readonly<Record<string, string>> = { 'image/jpeg': 'jpg', 'image/png': 'png', 'image/webp': 'webp' };
const largest = 5 * 1024 * 1024;
const lifetimeSeconds = 3_600;
/** For the widest place of a cover, on screens with twice as many pixels. A small file can hold a picture of any size. */
const shownSize = { width: 1_600, height: 1_600, resize: 'contain' } as const;
/** Signed addresses are asked for anew before they run out. */
const keptFor = (lifetimeSeconds - 300) * 1_000;

const refusals = {
  type: failure('EVENT_COVER_TYPE'),
  size: failure('EVENT_COVER_TOO_LARGE'),
  upload: failure('EVENT_COVER_FAILED', 'The cover of an event could not be uploaded.'),
};

export type EventCovers = ReturnType<typeof createEventCovers>;

/** The pictures of events lie in a private place: an event names the path, and pages ask for an address. */
export function createEventCovers({ getClient, requests }: Pick<ServiceBackend, 'getClient' | 'requests'>) {
  const keyOf = (path: string) => `event-cover:${path}`;
  return {
    /** By what the events have stored. A picture that nobody can sign is left out. */
    async addressesOf(stored: readonly string[]): Promise<ReadonlyMap<string, string>> {
      const paths = [...new Set(stored)].filter(cover => !/^https:\/\//i.test(cover));
      const bucket = getClient()?.storage.from('event-covers');
      const addresses = new Map<string, string>(stored.map(cover => [cover, cover]));
      await Promise.all(
        paths.map(async path => {
          const sign = async () =>
            (await bucket?.createSignedUrl(path, lifetimeSeconds, { transform: shownSize }))?.data?.signedUrl;
          const address = await requests.share<string | undefined>(keyOf(path), keptFor, sign, { cacheIf: Boolean });
          if (address) addresses.set(path, address);
          else addresses.delete(path);
        }),
      );
      return addresses;
    },

    /** Answers the path that the event names. */
    async upload(chosen: File): Promise<ServiceResult<string>> {
      if (!endings[chosen.type]) return refusals.type;
      if (chosen.size > largest) return refusals.size;
      const file = await forgetOrigin(await shrinkPicture(chosen, shownSize.width));
      return ask(
        getClient,
        async client => {
          const path = `${await readOwnId(client)}/${crypto.randomUUID()}.${endings[file.type]}`;
          return uploadOnce(path, client.storage.from('event-covers').upload(path, file, { contentType: file.type }));
        },
        refusals.upload,
        ({ path }: { path: string }) => path,
      );
    },
  };
}

export const eventCovers = createEventCovers(serviceBackend);
