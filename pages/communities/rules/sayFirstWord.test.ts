import { expect, test } from 'vitest';
import type { createTranslator } from '#i18n/translation/createTranslator.ts';
import { communityTemplates } from './communityTemplates.ts';
import { sayFirstWord } from './sayFirstWord.ts';

test('all that the templates name has a translation', () => {
  const words = communityTemplates.flatMap(({ categories }) =>
    categories.flatMap(({ name, channels }) => [name, ...channels.flatMap(one => [one.name, one.topic ?? []].flat())]),
  );
  const marked = ((key: string) => `${key}!`) as ReturnType<typeof createTranslator<'community'>>;
  expect(words.length).toBeGreaterThan(20);
  expect(words.filter(word => !sayFirstWord(word, marked).endsWith('!'))).toEqual([]);
});
