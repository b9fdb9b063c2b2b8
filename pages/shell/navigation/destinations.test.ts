import { expect, test } from 'vitest';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { destinationForView, listNavigationDestinations } from './destinations.ts';

const t = createTranslator('navigation', 'en');

test('offers what this release has, clips only where there are some', () => {
  const keys = (hasClips: boolean) =>
    Map.groupBy(listNavigationDestinations(t, hasClips), ({ section }) => section)
      .get('primary')!
      .map(({ key }) => key);
  expect(keys(false)).toEqual(['feed', 'dm', 'communities', 'discover', 'live']);
  expect(keys(true).at(-1)).toBe('clips');
});

test.each([
  ['mentionFeed', 'feed'],
  ['community', 'communities'],
  ['communityHome', 'communities'],
  ['savedMessages', 'bookmarks'],
  ['clips', 'clips'],
  ['radioCommunity', null],
  ['profile', null],
] as const)('%s belongs to %s', (view, destination) => expect(destinationForView(view)).toBe(destination));
