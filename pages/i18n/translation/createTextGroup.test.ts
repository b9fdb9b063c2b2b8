import { expect, it } from 'vitest';
import { ensureLocaleResources } from '../locales/localeResources.ts';
import { createTextGroup } from './createTextGroup.ts';

it('answers the texts of one group in any language', async () => {
  const postTexts = createTextGroup('feed', 'posts');
  expect(postTexts('en').count({ count: 1 })).toBe('1 post');
  expect(postTexts('de').locale).toBe('de');
  await ensureLocaleResources('de');
  expect(postTexts('de').count({ count: 2 })).toBe('2 Beiträge');
  expect(postTexts('de-AT')).toBe(postTexts('de'));
  // @ts-expect-error the placeholder is called count
  expect(postTexts('en').count({ number: 1 })).toBe('posts.count');
});
