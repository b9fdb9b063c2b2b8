import { useEffect } from 'react';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { useFresh } from '../../contract/useFresh.ts';
import { isChecked, isReady, type ProductPlace, pictureService } from '../pictureService.ts';

/** In milliseconds: the checks of a picture take moments. */
const pause = 1_000;
const none: ReadonlyMap<string, string> = new Map();

/** The pictures that were brought for a product, and where those can be seen that may be. */
export function useProductPictures(place: ProductPlace | undefined, assigned: readonly string[], pages: number) {
  const uploads = useFresh(place && `${place.productId} ${pages}`, () => pictureService.list(place!, pages), {
    isKept: true,
  });
  const listed = uploads.state === 'there' ? (uploads.data?.data.pages.flatMap(({ items }) => items) ?? []) : [];
  const isWaiting = listed.some(isChecked);
  const { reload } = uploads;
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

  const seen = [...new Set([...assigned, ...listed.filter(isReady).map(({ mediaId }) => mediaId)])];
  const found = useFresh(
    place && seen.length ? seen.join() : undefined,
    () => pictureService.findAddresses(place!, seen),
    { isKept: true },
  );
  const addresses = found.state === 'there' ? found.data.data : none;
  return { uploads, listed, addresses };
}

export type ProductPictureFinds = ReturnType<typeof useProductPictures>;
