/*
 * Turns drawings into WebP pictures of a given size, one at a time or a whole folder at once.
 */
import { readdirSync, readFileSync } from 'node:fs';
import sharp from 'sharp';

export interface Picture {
  content: Uint8Array;
  width: number;
  height: number;
}

export async function paint(svg: string | Uint8Array, width: number, height: number): Promise<Picture> {
  // Sharp takes a string for a file path, so the text of a drawing has to become a buffer first. A
  // density of 144 is twice sharp's default and gives vector drawings more pixels to scale from.
  const content = await sharp(typeof svg === 'string' ? Buffer.from(svg) : svg, { density: 144 })
    .resize(width, height)
    .webp({ quality: 88 })
    .toBuffer();
  return { content, width, height };
}

/** Every drawing of a folder in `pictures/`, by its name. */
export async function paintAll(folder: string, width: number, height: number): Promise<Map<string, Picture>> {
  const place = new URL(`../pictures/${folder}/`, import.meta.url);
  const files = readdirSync(place);
  const painted = await Promise.all(files.map(file => paint(readFileSync(new URL(file, place)), width, height)));
  // Promise.all keeps the order of its input, so a picture and its file name share an index.
  return new Map(painted.map((picture, index) => [files[index]!.replace('.svg', ''), picture]));
}
