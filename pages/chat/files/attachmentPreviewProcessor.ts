interface PreviewAddresses {
  readonly thumbnailUrl?: string | null | undefined;
  readonly publicUrl?: string | null | undefined;
  readonly originalUrl?: string | null | undefined;
}

export const attachmentPreviewProcessor = {
  /** The smallest picture that is there. */
  resolvePreviewUrl: ({ thumbnailUrl, publicUrl, originalUrl }: PreviewAddresses): string | null =>
    [thumbnailUrl, publicUrl, originalUrl].map(url => url?.trim()).find(Boolean) ?? null,
};
