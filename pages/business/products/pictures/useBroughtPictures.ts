import { useEffect, useEffectEvent, useState } from 'react';
import { isReady, type ProductUpload } from '../pictureService.ts';

const none: ReadonlyMap<string, string> = new Map();

/**
 * What somebody has brought while the editor is open. They see it from their own computer, and it goes into the draft by
 * itself as soon as it was found to be in order.
 */
export function useBroughtPictures(listed: readonly ProductUpload[], add: ((mediaId: string) => void) | undefined) {
  const [addresses, setAddresses] = useState(none);
  const [waiting, setWaiting] = useState<readonly string[]>([]);
  const ready = add && waiting.find(one => listed.some(upload => upload.mediaId === one && isReady(upload)));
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
