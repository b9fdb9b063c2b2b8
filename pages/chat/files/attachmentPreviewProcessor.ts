interface PreviewAddresses {
  readonly thumbnailUrl?: string | null | undefined;
  readonly publicUrl?: string | null | undefined;
  readonly originalUrl?: string | null | undefined;
}

interface StoredFile {
  readonly storagePath: string;
  readonly publicUrl?: string | null;
  readonly mimeType: string;
  readonly sizeBytes?: number;
}

const picturesWithThumbnails = ['image/png', 'image/jpeg', 'image/webp', 'image/gif'];

export const attachmentPreviewProcessor = {
  /** What is known of a file's preview after its upload. Nobody makes thumbnails: the file itself is shown. */
  createNativePreviewMetadata: ({ storagePath, mimeType }: StoredFile) =>
    ({
      thumbnailUrl: null,
      thumbnailStoragePath: picturesWithThumbnails.includes(mimeType) ? deriveThumbnailStoragePath(storagePath) : null,
      width: null,
      height: null,
      blurhashPlaceholder: null,
      processor: 'NATIVE_ORIGINAL_PREVIEW',
      generated: false,
      reason: 'THUMBNAIL_PIPELINE_NOT_CONFIGURED_USE_NATIVE',
    }) as const,

  /** The smallest picture that is there. */
  resolvePreviewUrl: ({ thumbnailUrl, publicUrl, originalUrl }: PreviewAddresses): string | null =>
    [thumbnailUrl, publicUrl, originalUrl].map(url => url?.trim()).find(Boolean) ?? null,
};

function deriveThumbnailStoragePath(storagePath: string): string | null {
  const segments = storagePath.trim().replaceAll('\\', '/').replace(/^\/+/, '').split('/');
  if (segments.some(segment => ['', '.', '..'].includes(segment))) return null;
  const folder = segments.slice(0, -1).join('/') || 'attachments';
  return `${folder}/thumbnails/${segments.at(-1)}.webp`;
}
