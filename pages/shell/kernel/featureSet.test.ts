import { expect, test } from 'vitest';
import { view } from '../navigation/view.ts';
import type { Feature } from './feature.ts';
import { joinFeatures } from './featureSet.ts';
import { provide, service } from './service.ts';
import { add, slot } from './slot.ts';

const greeting = service<{ greet(): string }>('greeting', { greet: () => 'nobody greets' });
const menu = slot<string>('menu');
const load = async () => () => null;

test('joins what features bring, in the order they ask for', () => {
  const joined = joinFeatures([
    { name: 'late', adds: [add(menu, 20, 'second'), add(menu, 5, 'first')] },
    { name: 'early', adds: [add(menu, 10, 'between')], shows: [view('events', { load })] },
  ]);
  expect(joined.entriesOf(menu)).toEqual(['first', 'between', 'second']);
  expect(joined.entriesOf(slot('menu'))).toEqual([]);
  expect(joined.screenOf('events')).toBe(load);
  expect(joined.screenOf('live')).toBeUndefined();
});

test('a service answers for its absence until a feature provides it', () => {
  expect(joinFeatures([]).use(greeting).greet()).toBe('nobody greets');
  const joined = joinFeatures([{ name: 'warm', provides: [provide(greeting, { greet: () => 'hello' })] }]);
  expect(joined.use(greeting).greet()).toBe('hello');
});

test.each<[string, Feature, Feature]>([
  ['The view "live"', { name: 'a', shows: [view('live', {})] }, { name: 'b', shows: [view('live', {})] }],
  [
    'The service "greeting"',
    { name: 'a', provides: [provide(greeting, greeting.absent)] },
    { name: 'b', provides: [provide(greeting, greeting.absent)] },
  ],
  ['The name "a"', { name: 'a' }, { name: 'a' }],
])('%s has one owner', (thing, one, other) => {
  expect(() => joinFeatures([one, other])).toThrow(`${thing} is claimed by the features "a" and "${other.name}".`);
});
