import { pictureWorker } from './change/pictureWorker.ts';
import { wholePicture } from './crop.ts';

/** The middle of a picture, as small as a face is stored. Undefined when the file holds none. */
export async function cutSquare(file: File): Promise<File | undefined> {
  const cut = await pictureWorker.process(file, 'avatar', wholePicture).catch(() => undefined);
  return cut && new File([cut.picture], file.name.replace(/\.\w+$/, '.webp'), { type: cut.picture.type });
}
