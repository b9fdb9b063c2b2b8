import { useEffect, useRef } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { ProfilePhoto } from '../../records/memberProfile.ts';

const none: readonly ProfilePhoto[] = [];

/** Nobody goes on looking at photos that were taken back, or closed to them. */
export function useGonePhotos(photos = none): void {
  const { overlays } = useShell();
  const last = useRef(photos);
  useEffect(() => {
    // New ones push out the oldest.
    const end = (photos.length >= last.current.length && photos.at(-1)?.createdAt) || '';
    const isGone = ({ id, createdAt }: ProfilePhoto) => createdAt >= end && !photos.some(photo => photo.id === id);
    overlays.closePreviewOf(last.current.filter(isGone));
    last.current = photos;
  }, [photos, overlays]);
}
