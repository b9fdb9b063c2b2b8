import type { PictureSize } from '../crop.ts';
import type { ProfileMediaKind } from '../mediaRecord.ts';

interface PictureKind {
  readonly mostBytes: number;
  readonly smallest: PictureSize;
  readonly size: PictureSize;
  readonly thumbnail: PictureSize;
}

const megabyte = 1024 ** 2;

/** What may be chosen, and what is stored of it. Thumbnails show at up to 156 pixels, on dense screens twice that. */
export const pictureKinds: Readonly<Record<ProfileMediaKind, PictureKind>> = {
  avatar: {
    mostBytes: 8 * megabyte,
    smallest: { width: 128, height: 128 },
    size: { width: 512, height: 512 },
    thumbnail: { width: 320, height: 320 },
  },
  cover: {
    mostBytes: 12 * megabyte,
    smallest: { width: 640, height: 200 },
    size: { width: 1600, height: 500 },
    thumbnail: { width: 640, height: 200 },
  },
};
export const pictureTypes = ['image/png', 'image/jpeg', 'image/webp'];
