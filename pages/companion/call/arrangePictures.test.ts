import { expect, test } from 'vitest';
import { arrangePictures } from './arrangePictures.ts';
import type { RunningRoom } from './runningRoom.ts';

const people = ['elif', 'mira', 'emre'].map(userId => ({
  userId,
  displayName: userId,
  isOwn: userId === 'elif',
  isSpeaking: false,
  isMuted: false,
}));
const camera = (userId: string) => ({ id: `${userId}'s camera`, userId, name: userId, isScreen: false });
const screen = { ...camera('emre'), id: 'screen', isScreen: true };

test.each([
  ['without pictures another person is large', [], undefined, 'mira', []],
  ['whoever shows themselves goes before', [camera('emre')], undefined, 'emre', ["emre's camera"]],
  [
    'nobody looks at themselves first',
    [camera('elif'), camera('mira')],
    undefined,
    'mira',
    ["mira's camera", "elif's camera"],
  ],
  ['the person chooses', [camera('mira')], 'emre', 'emre', ["mira's camera"]],
  ['who was chosen may have gone', [camera('mira')], 'noor', 'mira', ["mira's camera"]],
  [
    'a screen comes first, and another face before one’s own',
    [camera('elif'), camera('mira'), screen],
    undefined,
    'mira',
    ['screen', "mira's camera"],
  ],
])('%s', (_, pictures, chosenId, large, wanted) => {
  const arranged = arrangePictures({ people, pictures } as unknown as RunningRoom, chosenId);
  expect([arranged.large?.userId, arranged.wanted]).toEqual([large, wanted]);
  expect(arranged.row).toHaveLength(pictures.includes(screen) ? 3 : 2);
});
