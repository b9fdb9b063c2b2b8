import { readFileSync } from 'node:fs';
import { seed } from '../core/module.ts';

/** What all recordings show that have no film of their own, as nothing is recorded here: a night under the stars. */
export const nightFilms = seed(({ storage }) => {
  for (const name of ['night.mp4', 'night-upright.mp4']) {
    const film = readFileSync(new URL(`pictures/films/${name}`, import.meta.url));
    storage.put('clip-films', name, film, 'video/mp4');
  }
});
