import type { ComponentProps } from 'react';
import { isSafeMediaUrl } from './isSafeMediaUrl.ts';

/** A picture from an address that somebody may have stored. Without a safe one there is none. */
export const PageImage = ({ alt, ...rest }: ComponentProps<'img'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(rest.src) ? <img alt={alt} decoding="async" {...rest} /> : null;

export const PageVideo = (given: ComponentProps<'video'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <video preload="metadata" {...given} /> : null;

export const PageAudio = (given: ComponentProps<'audio'>) =>
  // biome-ignore lint/correctness/noRestrictedElements: this is the place that checks the address
  isSafeMediaUrl(given.src) ? <audio preload="metadata" controls {...given} /> : null;
