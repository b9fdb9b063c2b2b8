import { beforeAll, expect, test, vi } from 'vitest';
import { dataOf } from '#core/values/dataOf.ts';
import * as cutSquare from '#people/media/cutSquare.ts';
import { createShell } from '#shell/start/createShell.ts';
import { friendshipOf, friendships } from '../../../local/backend/modules/people/relations.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import * as groupMedia from '../files/uploadGroupDmMedia.ts';
import { beginGroup, changeGroup, changePhoto } from './changeGroup.ts';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada, ben } = smallPeople;
const shell = createShell({ userId: ada.id, features: [], report: vi.fn() });
let id: string;
beforeAll(async () => {
  world.db(friendships).insert(friendshipOf(ada.id, ben.id));
  id = dataOf((await beginGroup(shell, 'Walks', [ben.id]))!);
});

test('a group takes a photo as a camera makes it', async () => {
  const small = new File(['small'], 'walk.webp', { type: 'image/webp' });
  const cutting = vi.spyOn(cutSquare, 'cutSquare').mockResolvedValue(small);
  const photo = new File([new Uint8Array(7_000_000)], 'walk.jpg', { type: 'image/jpeg' });
  expect(await changePhoto(shell, id, photo)).toBe(true);
  cutting.mockRestore();
});

test('a group can be muted while its photo is still on its way', async () => {
  vi.spyOn(groupMedia, 'uploadGroupDmMedia').mockReturnValue(new Promise(() => {}));
  void changePhoto(shell, id, new File(['photo'], 'walk.png'));
  expect(await changeGroup(shell, id, 'mute', { muted: true })).toBe(true);
});
