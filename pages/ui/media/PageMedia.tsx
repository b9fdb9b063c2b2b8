import { type ComponentProps, useState } from 'react';
import { UntilBack } from '#core/network/UntilBack.ts';
import { isSafeMediaUrl } from './isSafeMediaUrl.ts';

/**
 * A picture from an address that somebody may have stored. Without a safe one there is none. What a lost connection has kept
 * away comes with it.
 */
export function PageImage({ alt, onError, ...rest }: ComponentProps<'img'>) {
  const [brokenUrl, setBrokenUrl] = useState<string>();
  if (!isSafeMediaUrl(rest.src)) return null;
  if (rest.src !== brokenUrl) {
    return (
      // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
      <img
        alt={alt}
        decoding="async"
        {...rest}
        onError={event => {
          setBrokenUrl(rest.src);
          onError?.(event);
        }}
      />
    );
  }
  return (
    <UntilBack onBack={() => setBrokenUrl(undefined)}>
      {/* biome-ignore lint/correctness/noRestrictedElements: as above. Without words there is only a broken frame to show */}
      {alt && <img alt={alt} {...rest} />}
    </UntilBack>
  );
}

export const PageVideo = (given: ComponentProps<'video'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <video preload="metadata" {...given} /> : null;

export const PageAudio = (given: ComponentProps<'audio'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <audio preload="metadata" controls {...given} /> : null;
