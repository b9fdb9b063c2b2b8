import { expect, test } from 'vitest';
import { keepSpeakersInView } from './keepSpeakersInView.ts';

const person = (identity: string, change: object = {}) => ({
  identity,
  isLocal: identity === 'a',
  isSpeaking: false,
  cameraEnabled: false,
  ...change,
});
const speaks = { isSpeaking: true };
const seen = { cameraEnabled: true };

test.each([
  ['who comes stands behind the others', 'ab', [person('a'), person('b'), person('c')], 'abc'],
  ['who leaves makes room', 'abc', [person('a'), person('c')], 'ac'],
  ['who speaks in view stays', 'abc', [person('a'), person('b', speaks), person('c')], 'abc'],
  [
    'who speaks out of view takes a silent place',
    'abcd',
    [person('a'), person('b'), person('c'), person('d', speaks)],
    'adcb',
  ],
  [
    'first of those whom one does not see',
    'abcd',
    [person('a'), person('b', seen), person('c'), person('d', speaks)],
    'adcb',
  ],
  ['who is seen takes the place of who is not', 'abc', [person('a'), person('b'), person('c', seen)], 'acb'],
  ['and of nobody else', 'abc', [person('a'), person('b', seen), person('c', seen)], 'abc'],
  ['one never loses oneself, nor who speaks', 'abc', [person('a'), person('b', speaks), person('c', speaks)], 'abc'],
])('%s', (_, before, people, after) => {
  expect(keepSpeakersInView([...before], people, 2).join('')).toBe(after);
});
