/** Which pictures episodes and broadcasts may have, with the ending of their files. */
export const coverRules = {
  bucket: 'audio-covers',
  folder: 'covers',
  largest: 5 * 1_048_576,
  types: { 'image/png': 'png', 'image/jpeg': 'jpg', 'image/webp': 'webp', 'image/gif': 'gif' } as Readonly<
    Record<string, string>
  >,
} as const;
