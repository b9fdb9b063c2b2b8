import { forgetOrigin } from '#core/values/forgetOrigin.ts';
import { shrinkPicture } from '#core/values/shrinkPicture.ts';

/** For the widest place of a cover. */
const mostPixels = 1_280;

/** A small file can hold a picture of any size, and tell where it was taken: readers get neither. */
export const prepareCover = async (file: File): Promise<File> => forgetOrigin(await shrinkPicture(file, mostPixels));
