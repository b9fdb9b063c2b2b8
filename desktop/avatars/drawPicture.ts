export const avatarTypes = ['image/png', 'image/jpeg', 'image/webp', 'image/avif'];

const size = 256;
const longestSide = 8192;

/** Takes its time to load, so it waits for the first call. The platform's own pictures know neither WebP nor drawings. */
const loadLibrary = async () => (await import('sharp')).default;

/** Cuts the middle out of any picture, as a PNG. Fails with a code for the log. */
export async function squareAvatar(source: Buffer): Promise<Buffer> {
  const sharp = await loadLibrary();
  const picture = sharp(source);
  const { width, height, mediaType = '' } = await picture.metadata().catch(failDecoding);
  // A server may call anything a picture.
  if (!avatarTypes.includes(mediaType)) return failDecoding();
  if (Math.max(width, height) > longestSide) throw new Error('AVATAR_DIMENSIONS_INVALID');
  return picture.autoOrient().resize(size, size).png().toBuffer().catch(failDecoding);
}

function failDecoding(): never {
  throw new Error('AVATAR_DECODE_FAILED');
}

/** White letters on a ground of the given hue, as a PNG. */
export async function drawInitials(letters: string, hue: number): Promise<Buffer> {
  const sharp = await loadLibrary();
  const drawing = `
<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">
  <linearGradient id="fill" x1="0" y1="0" x2="1" y2="1">
    <stop offset="0" stop-color="hsl(${hue}, 62%, 45%)"/>
    <stop offset="1" stop-color="hsl(${(hue + 45) % 360}, 58%, 34%)"/>
  </linearGradient>
  <rect width="${size}" height="${size}" fill="url(#fill)"/>
  <text x="128" y="161" text-anchor="middle" fill="white" font-family="'Segoe UI', Arial, sans-serif" font-size="92" font-weight="700">${letters}</text>
</svg>`;
  return sharp(Buffer.from(drawing)).png().toBuffer();
}
