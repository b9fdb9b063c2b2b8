import sharp from 'sharp';

/** As the client names it: the picture keeps its proportions within both. */
export interface PictureSize {
  width?: number;
  height?: number;
}

/** The real size of a picture, which its beginning tells; nothing for what is none. */
export async function measurePicture(content: Uint8Array): Promise<Required<PictureSize> | undefined> {
  const picture = await sharp(content, { limitInputPixels: false })
    .metadata()
    .catch(() => undefined);
  return picture?.autoOrient;
}

const mostPixels = 40_000_000;

/** A few megabytes can hold a picture that takes a window seconds and gigabytes to draw. */
export const isTooLarge = ({ width, height }: Required<PictureSize>): boolean => width * height >= mostPixels;

export const shrinkPicture = async (content: Uint8Array, { width, height }: PictureSize): Promise<Uint8Array> =>
  sharp(content, { animated: true })
    .autoOrient()
    .resize({ ...(width && { width }), ...(height && { height }), fit: 'inside', withoutEnlargement: true })
    .toBuffer();
