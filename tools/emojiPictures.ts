import { cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import sharp from 'sharp';
import { readEmojiData } from './emojiData.ts';

const folder = 'dist/emoji/fluent-3d';
const builtFrom = 'dist/emoji/builtFrom.txt';
/** Twice the size at which texts show them. */
const side = 64;

/** Puts a picture of every emoji beside the pages. That takes a while, so they stay until there are others. */
export async function buildEmojiPictures(): Promise<void> {
  const { pictures } = readEmojiData();
  const current = [side, ...pictures].join('\n');
  if (existsSync(builtFrom) && readFileSync(builtFrom, 'utf8') === current) return;
  rmSync('dist/emoji', { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  cpSync('assets/emoji/LICENSE.txt', `${folder}/LICENSE.txt`);
  const draw = async ([key, artwork]: [string, string]) => {
    const png = await sharp(artwork).resize(side).png({ palette: true, effort: 1 }).toBuffer();
    await writeFile(`${folder}/${key}.png`, png);
  };
  await Promise.all(Array.from(pictures, draw));
  writeFileSync(builtFrom, current);
}
