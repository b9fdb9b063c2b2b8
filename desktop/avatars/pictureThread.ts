import { type MessagePort, parentPort } from 'node:worker_threads';
import sharp from 'sharp';
import { avatarTypes } from './avatarTypes.ts';

export type Picture = { of: 'somebody'; source: Uint8Array } | { of: 'initials'; letters: string; hue: number };

const size = 256;
const longestSide = 8192;

parentPort?.on('message', async ({ picture, reply }: { picture: Picture; reply: MessagePort }) => {
  const drawn = picture.of === 'initials' ? drawInitials(picture) : squareAvatar(picture);
  reply.postMessage(await drawn.catch(error => error));
  reply.close();
});

/** Cuts the middle out of any picture. Fails with a code for the log. */
async function squareAvatar({ source }: Picture & { of: 'somebody' }): Promise<Uint8Array> {
  const avatar = sharp(source);
  const { width, height, mediaType = '' } = await avatar.metadata().catch(failDecoding);
  // A server may call anything a picture.
  if (!avatarTypes.includes(mediaType)) return failDecoding();
  if (Math.max(width, height) > longestSide) throw new Error('AVATAR_DIMENSIONS_INVALID');
  return avatar.autoOrient().resize(size, size).png().toBuffer().catch(failDecoding);
}

function failDecoding(): never {
  throw new Error('AVATAR_DECODE_FAILED');
}

/** White letters on a ground of the given hue. */
async function drawInitials({ letters, hue }: Picture & { of: 'initials' }): Promise<Uint8Array> {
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
