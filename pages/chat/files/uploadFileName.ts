const longestName = 96;

/** A file name as storage takes it. */
export const sanitizeUploadFileName = (name: string): string =>
  name
    .trim()
    .toLowerCase()
    .replaceAll(/\s+/g, '-')
    .replaceAll(/[^a-z0-9._-]/g, '')
    .replaceAll(/-+/g, '-')
    .slice(0, longestName) || 'attachment';
