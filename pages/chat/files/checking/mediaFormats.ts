interface MediaFormat {
  /** As people know it. */
  readonly name: string;
  readonly type: string;
  readonly extensions: readonly string[];
  /** Whether a file begins as one of this format does. */
  begins(bytes: Uint8Array): boolean;
}

const at =
  (offset: number, ...parts: (string | number)[]) =>
  (bytes: Uint8Array): boolean =>
    parts
      .flatMap(part => (typeof part === 'string' ? [...part].map(letter => letter.charCodeAt(0)) : [part]))
      .every((byte, index) => bytes[offset + index] === byte);

/** What people may attach to a message. */
export const mediaFormats: readonly MediaFormat[] = [
  { name: 'PNG', type: 'image/png', extensions: ['.png'], begins: at(0, 0x89, 'PNG') },
  { name: 'JPEG', type: 'image/jpeg', extensions: ['.jpg', '.jpeg', '.jfif'], begins: at(0, 0xff, 0xd8, 0xff) },
  {
    name: 'WebP',
    type: 'image/webp',
    extensions: ['.webp'],
    begins: bytes => at(0, 'RIFF')(bytes) && at(8, 'WEBP')(bytes),
  },
  { name: 'GIF', type: 'image/gif', extensions: ['.gif'], begins: at(0, 'GIF8') },
  { name: 'MP4', type: 'video/mp4', extensions: ['.mp4', '.m4v'], begins: at(4, 'ftyp') },
  { name: 'WebM', type: 'video/webm', extensions: ['.webm'], begins: at(0, 0x1a, 0x45, 0xdf, 0xa3) },
];

/** Enough of a file to tell its format. */
export const longestBeginning = 12;
