import { digestBytes } from '#core/values/digest.ts';
import { cropRect, type PictureSize, type ProfileMediaCrop, turnedSize } from '../crop.ts';
import { pictureKinds } from './pictureKinds.ts';
import type { PictureReply, PictureRequest } from './pictureWorker.ts';

const quality = 0.85;

self.onmessage = async ({ data }: MessageEvent<PictureRequest>) => {
  self.postMessage(await answer(data));
};

async function answer(request: PictureRequest): Promise<PictureReply> {
  const { id, file } = request;
  try {
    // Turned as the camera was held.
    const source = await createImageBitmap(file);
    if (request.action === 'inspect') return { id, ok: true, data: { width: source.width, height: source.height } };
    const { size, thumbnail } = pictureKinds[request.kind];
    const picture = await draw(source, size, request.crop);
    const small = await draw(source, thumbnail, request.crop);
    source.close();
    return { id, ok: true, data: { picture, thumbnail: small, hash: await digestBytes(await picture.arrayBuffer()) } };
  } catch (error) {
    return { id, ok: false, message: String(error) };
  }
}

/** Drawn anew, so that nothing of the place and the camera remains in the file. */
function draw(source: ImageBitmap, size: PictureSize, crop: ProfileMediaCrop): Promise<Blob> {
  const canvas = new OffscreenCanvas(size.width, size.height);
  const context = canvas.getContext('2d')!;
  const part = cropRect(source, size, crop);
  const turned = turnedSize(source, crop);
  const scale = size.width / part.width;
  context.imageSmoothingQuality = 'high';
  context.scale(scale, scale);
  context.translate(turned.width / 2 - part.x, turned.height / 2 - part.y);
  context.rotate((crop.rotation * Math.PI) / 180);
  context.drawImage(source, -source.width / 2, -source.height / 2);
  return canvas.convertToBlob({ type: 'image/webp', quality });
}
