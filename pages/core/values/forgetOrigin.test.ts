import { readFile } from 'node:fs/promises';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { forgetOrigin } from './forgetOrigin.ts';

const clean = async (content: Uint8Array, type: string) => {
  const file = await forgetOrigin(new File([new Uint8Array(content)], 'file', { type }));
  return Buffer.from(await file.arrayBuffer());
};

test.each(['jpeg', 'png', 'webp'] as const)(
  'a photo (%s) keeps how it was held and what it shows, not where and with what it was taken',
  async format => {
    const notes = { IFD0: { Make: 'Telephone' }, IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '48/1 8/1 14/1' } };
    const photo = await sharp({ create: { width: 30, height: 20, channels: 3, background: 'teal' } })
      .withExif(notes)
      .withMetadata({ orientation: 6 })
      .withXmp('<x:xmpmeta xmlns:x="adobe:ns:meta/"><a exif:GPSLatitude="48,8.2N"/></x:xmpmeta>')
      .toFormat(format)
      .toBuffer();
    const taken = await sharp(photo).metadata();
    expect([taken.exif?.includes('Telephone'), taken.xmp?.includes('GPSLatitude')]).toEqual([true, true]);

    const cleaned = await clean(photo, `image/${format}`);
    const { orientation, exif, xmp } = await sharp(cleaned).metadata();
    expect(orientation).toBe(6);
    expect(exif!.subarray(28).every(byte => byte === 0)).toBe(true);
    expect(xmp?.some(byte => byte !== 0) ?? false).toBe(false);
    expect(await sharp(cleaned).raw().toBuffer()).toEqual(await sharp(photo).raw().toBuffer());
  },
);

test('a photo leaves behind the film that a telephone has hidden in it', async () => {
  const photo = await sharp({ create: { width: 30, height: 20, channels: 3, background: 'teal' } })
    .jpeg()
    .toBuffer();
  const film = await readFile('local/backend/world/pictures/films/startrails.mp4');
  const cleaned = await clean(Buffer.concat([photo, film]), 'image/jpeg');
  expect(cleaned).toEqual(Buffer.concat([photo, Buffer.alloc(film.length)]));
});

test('a film forgets its place and stays the same otherwise', async () => {
  const box = (name: string, ...parts: Uint8Array[]) => {
    const head = Buffer.alloc(8);
    head.writeUInt32BE(8 + Buffer.concat(parts).length);
    head.write(name, 4, 'latin1');
    return Buffer.concat([head, ...parts]);
  };
  const film = await readFile('local/backend/world/pictures/films/startrails.mp4');
  const place = (name: string, text: string) => box('moov', box('udta', box(name, Buffer.from(text))));
  const cleaned = await clean(Buffer.concat([film, place('\u00a9xyz', '..+48.13+011.57/')]), 'video/mp4');
  expect(cleaned).toEqual(Buffer.concat([film, place('free', '\0'.repeat(16))]));

  const details = 'mdtacom.apple.quicktime.location.ISO6709 +48.13+011.57/';
  const detailed = await clean(Buffer.concat([film, box('moov', box('meta', Buffer.from(details)))]), 'video/mp4');
  expect(detailed).toEqual(Buffer.concat([film, box('moov', box('free', Buffer.alloc(details.length)))]));
});
