import { type ComponentProps, useState } from 'react';
import { UntilBack } from '#core/network/UntilBack.ts';
import { isSafeMediaUrl } from './isSafeMediaUrl.ts';

/**
 * A picture from an address that somebody may have stored. Without a safe one there is none. What a lost connection has kept
 * away comes with it.
 */
export function PageImage({ alt, onError, ...rest }: ComponentProps<'img'>) {
  const [brokenUrl, setBrokenUrl] = useState<string>();
  const [tries, setTries] = useState(0);
  if (!isSafeMediaUrl(rest.src)) return null;
  const isBroken = rest.src === brokenUrl;
  function tryAgain() {
    setBrokenUrl(undefined);
    setTries(tries + 1);
  }
  return (
    <>
      {/* Without words there is only a broken frame to show. */}
      {(!isBroken || alt) && (
        // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
        <img
          key={tries}
          alt={alt}
          decoding="async"
          {...rest}
          onError={event => {
            setBrokenUrl(rest.src);
            onError?.(event);
          }}
        />
      )}
      {isBroken && <UntilBack onBack={tryAgain}>{null}</UntilBack>}
    </>
  );
}

export const PageVideo = (given: ComponentProps<'video'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <video preload="metadata" {...given} /> : null;

export const PageAudio = (given: ComponentProps<'audio'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <audio preload="metadata" controls {...given} /> : null;
