import { expect, it } from 'vitest';
import { bringLanguage } from '../locales/bringLanguage.ts';
import { createTextGroup } from './createTextGroup.ts';

it('answers the texts of one group in any language', async () => {
  const cardTexts = createTextGroup('feed', 'card');
  expect(cardTexts('en').commentCount({ count: 1 })).toBe('1 comment');
  expect(cardTexts('de').locale).toBe('de');
  await bringLanguage('de');
  expect(cardTexts('de').commentCount({ count: 2 })).toBe('2 Kommentare');
  expect(cardTexts('de-AT')).toBe(cardTexts('de'));
  // @ts-expect-error the placeholder is called count
  expect(cardTexts('en').commentCount({ number: 1 })).toBe('card.commentCount');
});
