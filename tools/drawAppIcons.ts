import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import sharp from 'sharp';

/** Draws the icons that the operating system shows. To be run after a change of the brand's drawings. */
const folder = 'assets/brand';
const emblem = readFileSync('pages/ui/brand/emblem.svg', 'utf8');
const logo = readFileSync('pages/ui/brand/logo.svg', 'utf8');

/** The logo has colours for either theme; here each is a picture of its own. */
const plain = (rules: string) => logo.replace(/<style>.*<\/style>/s, `<style>${rules}</style>`);
const [light = '', dark = ''] = /<style>(.*?)@media[^{]*\{(.*)\}\s*<\/style>/s.exec(logo)?.slice(1) ?? [];

const draw = (svg: string, size: number) =>
  sharp(Buffer.from(svg), { density: 72 * 16 })
    .resize(size)
    .png({ compressionLevel: 9, palette: true })
    .toBuffer();

/** An icon file is a table of pictures in several sizes. */
async function icon(svg: string, sizes: number[]): Promise<Buffer> {
  const pictures = await Promise.all(sizes.map(size => draw(svg, size)));
  const table = Buffer.alloc(6 + 16 * sizes.length);
  table.writeUInt16LE(1, 2);
  table.writeUInt16LE(sizes.length, 4);
  let offset = table.length;
  pictures.forEach((picture, index) => {
    const entry = 6 + 16 * index;
    const side = sizes[index]! % 256;
    table.set([side, side, 0, 0, 1, 0, 32, 0], entry);
    table.writeUInt32LE(picture.length, entry + 8);
    table.writeUInt32LE(offset, entry + 12);
    offset += picture.length;
  });
  return Buffer.concat([table, ...pictures]);
}

mkdirSync(`${folder}/icons`, { recursive: true });
writeFileSync(`${folder}/icons/32x32.png`, await draw(emblem, 32));
for (const [name, svg, size, sizes] of [
  ['app-icon', emblem, 512, [16, 24, 32, 48, 64, 256]],
  ['tray-icon', plain(dark), 32, [16, 24, 32, 48]],
  ['tray-icon-light', plain(light), 32, [16, 24, 32, 48]],
] as const) {
  writeFileSync(`${folder}/${name}.png`, await draw(svg, size));
  writeFileSync(`${folder}/${name}.ico`, await icon(svg, [...sizes]));
}
