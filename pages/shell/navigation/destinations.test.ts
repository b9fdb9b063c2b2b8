import { expect, test } from 'vitest';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { destinationForView, listNavigationDestinations } from './destinations.ts';

const t = createTranslator('navigation', 'en');

test('offers what this release has and what is there', () => {
  const keys = (missing?: string) =>
    listNavigationDestinations(t, key => key !== missing)
      .filter(({ section }) => section === 'primary')
      .map(({ key }) => key);
  expect(keys()).toEqual(['feed', 'dm', 'communities', 'discover', 'live', 'clips']);
  expect(keys('dm')).toEqual(['feed', 'communities', 'discover', 'live', 'clips']);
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
