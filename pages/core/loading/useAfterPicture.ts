import { useEffect, useState } from 'react';
import { afterPicture } from './afterPicture.ts';

/** False at first: what nobody misses in the first picture of a screen is asked for after what that needs. */
export function useAfterPicture(): boolean {
  const [isDrawn, setDrawn] = useState(false);
  useEffect(() => afterPicture(() => setDrawn(true)), []);
  return isDrawn;
}
