/*
 * Wraps the bytes of a picture as an Electron image. All creators end in imageOf, which judges the
 * bytes by their first few and decodes nothing.
 */
import { existsSync, readFileSync } from 'node:fs';
import type { NativeImage } from 'electron';
import { gap, nameGaps } from '../namedGaps.ts';

const signatures = { png: Buffer.from([0x89, 0x50, 0x4e, 0x47]), jpeg: Buffer.from([0xff, 0xd8, 0xff]) };

/** Like Electron's, this reads PNG and JPEG only: any other picture is an empty one. */
function imageOf(bytes: Buffer): NativeImage {
  // A buffer that is too short gives a shorter slice, which equals neither signature, so it counts
  // as empty and raises no error.
  const isPng = bytes.subarray(0, 4).equals(signatures.png);
  const isJpeg = bytes.subarray(0, 3).equals(signatures.jpeg);
  const toPNG = () => (isJpeg ? gap('NativeImage.toPNG() of a JPEG') : isPng ? bytes : Buffer.alloc(0));
  const image = {
    isEmpty: () => !isPng && !isJpeg,
    toPNG,
    // Going through toPNG means that a JPEG meets the same gap here.
    toDataURL: () => `data:image/png;base64,${toPNG().toString('base64')}`,
  } satisfies Partial<NativeImage>;
  return nameGaps<Partial<NativeImage>>('NativeImage', image) as NativeImage;
}

export const nativeImage = nameGaps('nativeImage', {
  createEmpty: () => imageOf(Buffer.alloc(0)),
  createFromBuffer: (bytes: Buffer) => imageOf(bytes),
  // Everything up to the first comma is skipped, the declared type included. Without a comma
  // indexOf gives -1, so the slice starts at 0 and the whole text is read as base64.
  createFromDataURL: (url: string) => imageOf(Buffer.from(url.slice(url.indexOf(',') + 1), 'base64')),
  createFromPath: (path: string) => imageOf(existsSync(path) ? readFileSync(path) : Buffer.alloc(0)),
} satisfies Partial<typeof Electron.nativeImage>);
