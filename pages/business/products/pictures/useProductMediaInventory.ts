import { useEffect, useMemo, useState } from 'react';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { useFresh } from '../../contract/useFresh.ts';
import { isChecked, isReady, type ProductPlace, productMediaService, uploadsPerPage } from '../productMediaService.ts';
import { useBroughtPictures } from './useBroughtPictures.ts';

/** In milliseconds: the checks of a picture take moments. */
const pause = 1_000;
const none: ReadonlyMap<string, string> = new Map();

/**
 * The pictures that were brought for a product, and where those can be seen that may be. `add` takes one into the draft,
 * and is undefined while none can be.
 */
export function useProductMediaInventory(
  place: ProductPlace | undefined,
  assigned: readonly string[],
  add: ((mediaId: string) => void) | undefined,
) {
  const [pages, setPages] = useState(1);
  const uploads = useFresh(place?.productId, () => productMediaService.listUploads(place!, pages), { isKept: true });
  const listed = uploads.state === 'there' ? (uploads.data?.data.pages.flatMap(({ items }) => items) ?? []) : [];
  const isWaiting = listed.some(isChecked);
  const { reload } = uploads;
  // What is there stays while the next page comes.
  useReloadAfter(pages, reload);
  const { data: answer, error } = { data: undefined, error: undefined, ...uploads };
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer is waited for, as the next question calls it off
  useEffect(() => {
    if (!isWaiting) return;
    const stop = lookRegularly(() => {
      stop();
      reload();
    }, pause);
    return stop;
  }, [isWaiting, reload, answer, error]);

  const { addresses: brought, onBrought } = useBroughtPictures(listed, add);
  // Their checks are followed, however many were chosen at once.
  if (brought.size > pages * uploadsPerPage) setPages(pages + 1);

  const seen = [...new Set([...assigned, ...listed.filter(isReady).map(({ mediaId }) => mediaId)])];
  const found = useFresh(
    place && seen.length ? seen.join() : undefined,
    () => productMediaService.findAddresses(place!, seen),
    { isKept: true },
  );
  const stored = found.state === 'there' ? found.data.data : none;
  const addresses = useMemo(() => new Map([...stored, ...brought]), [stored, brought]);
  return { uploads, listed, addresses, onBrought, onMore: () => setPages(pages + 1) };
}

export type ProductPictureFinds = ReturnType<typeof useProductMediaInventory>;
