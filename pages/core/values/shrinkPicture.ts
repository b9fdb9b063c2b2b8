const quality = 0.85;

/**
 * The same picture with its longer side no longer than `most`: photos of today's telephones have ten times the pixels that
 * anybody is shown. A smaller one stays as it is, and what can't be drawn is left to whoever stores it.
 */
export async function shrinkPicture(file: File, most: number): Promise<File> {
  const source = await globalThis.createImageBitmap?.(file).catch(() => undefined);
  if (!source) return file;
  const scale = most / Math.max(source.width, source.height);
  if (scale >= 1) {
    source.close();
    return file;
  }
  const canvas = new OffscreenCanvas(Math.round(source.width * scale), Math.round(source.height * scale));
  const context = canvas.getContext('2d');
  if (!context) return file;
  context.imageSmoothingQuality = 'high';
  context.drawImage(source, 0, 0, canvas.width, canvas.height);
  source.close();
  const picture = await canvas.convertToBlob({ type: 'image/webp', quality });
  return new File([picture], file.name.replace(/\.\w+$/, '.webp'), { type: picture.type });
}
