/*
 * Paints a profile picture in two sizes, stores both files and then records their paths for the
 * person. Faces arrive as drawings in a string, covers are read from a folder by name, and both
 * take the same way from there.
 */
import { readFileSync } from 'node:fs';
import type { Services } from '../../core/module.ts';
import { profile_media } from '../../modules/people/media.ts';
import { paint } from './paint.ts';

type Size = readonly [width: number, height: number];

/** What a window stores when somebody chooses a picture. */
async function givePicture(
  { db, storage }: Services,
  user_id: string,
  kind: 'avatar' | 'cover',
  svg: string | Uint8Array,
  [size, small]: readonly [Size, Size],
): Promise<void> {
  // The name is fixed for each person and kind, so a second avatar for the same person would get
  // the same path.
  const path = `${kind}s/${user_id}/${kind}-1.webp`;
  const thumbnail_path = `thumbnails/${path}`;
  const picture = await paint(svg, ...size);
  // Made from the finished picture rather than the drawing. Both sizes share their proportions
  // (1600 by 500 and 640 by 200 are each 3.2 to 1), so nothing more is cropped.
  const thumbnail = await paint(picture.content, ...small);
  storage.put('profile-media', path, picture.content, 'image/webp');
  storage.put('profile-media', thumbnail_path, thumbnail.content, 'image/webp');
  db(profile_media).insert({ user_id, kind, path, thumbnail_path });
}

export const giveFace = (services: Services, userId: string, portrait: string): Promise<void> =>
  givePicture(services, userId, 'avatar', portrait, [
    [512, 512],
    [320, 320],
  ]);

/** One of `pictures/photos`. */
export const giveCover = (services: Services, userId: string, photo: string): Promise<void> =>
  givePicture(services, userId, 'cover', readFileSync(new URL(`../pictures/photos/${photo}.svg`, import.meta.url)), [
    [1600, 500],
    [640, 200],
  ]);
