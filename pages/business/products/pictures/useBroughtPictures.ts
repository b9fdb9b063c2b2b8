import { useEffect, useEffectEvent, useState } from 'react';
import { isChecked, isReady, type ProductMediaUpload } from '../productMediaService.ts';

const none: ReadonlyMap<string, string> = new Map();

/**
 * What somebody has brought while the editor is open. They see it from their own computer, and it goes into the draft by
 * itself as soon as it was found to be in order.
 */
export function useBroughtPictures(
  listed: readonly ProductMediaUpload[],
  add: ((mediaId: string) => void) | undefined,
) {
  const [addresses, setAddresses] = useState(none);
  const [waiting, setWaiting] = useState<readonly string[]>([]);
  const find = (mediaId: string) => listed.find(upload => upload.mediaId === mediaId);
  // One that is refused lets the others pass. Until that is known, they keep the order in which they were chosen.
  const next = waiting.map(find).find(upload => !upload || isReady(upload) || isChecked(upload));
  const ready = add && next && isReady(next) ? next.mediaId : undefined;
  const take = useEffectEvent((mediaId: string) => {
    setWaiting(waiting.filter(one => one !== mediaId));
    add?.(mediaId);
  });
  useEffect(() => {
    if (ready) take(ready);
  }, [ready]);
  const forget = useEffectEvent(() => {
    for (const address of addresses.values()) URL.revokeObjectURL(address);
  });
  useEffect(() => () => forget(), []);
  return {
    addresses,
    onBrought(mediaId: string, address: string) {
      setAddresses(last => new Map(last).set(mediaId, address));
      setWaiting(last => [...last, mediaId]);
    },
  };
}
