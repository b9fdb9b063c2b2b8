import { readFile } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { coverVideoService } from './coverVideoService.ts';

openSmallWorld({ signedIn: 'ada' });

test('nobody learns from a cover where it was filmed', async () => {
  const { id } = smallPeople.ada;
  const place = Buffer.from('\0\0\0\x20moov\0\0\0\x18loci+48.13+011.57/..', 'latin1');
  const film = new File([await readFile('local/backend/world/pictures/films/startrails.mp4'), place], 'film.mp4');
  dataOf(await coverVideoService.writeCoverVideo(id, 0, film));
  const stored = dataOf(await coverVideoService.readCoverVideo(id, true, new AbortController().signal)).film!;
  expect(stored.size).toBe(film.size);
  expect(await stored.text()).not.toContain('+48.13');
});
