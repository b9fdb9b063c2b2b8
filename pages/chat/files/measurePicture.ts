export interface PictureSize {
  readonly width?: number;
  readonly height?: number;
}

/** How much room a picture needs. Videos tell it themselves. */
export async function measurePicture(file: File): Promise<PictureSize> {
  if (!file.type.startsWith('image/')) return {};
  try {
    const picture = await createImageBitmap(file);
    const { width, height } = picture;
    picture.close();
    return { width, height };
  } catch {
    return {};
  }
}
