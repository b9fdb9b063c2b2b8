import { useLoaded } from '#core/loading/useLoaded.ts';

/**
 * Where to load an event's picture from. Messages name it as it is stored; lists that were just read have asked for its
 * address already.
 */
export function useCoverAddress(cover: string | undefined): string | undefined {
  const isStored = cover !== undefined && !URL.canParse(cover);
  const address = useLoaded(isStored ? cover : undefined, async () => {
    const { eventCovers } = await import('./eventCovers.ts');
    return { ok: true, data: (await eventCovers.addressesOf([cover ?? ''])).get(cover ?? '') };
  });
  if (!isStored) return cover;
  return address.data;
}
