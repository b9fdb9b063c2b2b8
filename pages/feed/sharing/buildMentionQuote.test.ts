import { expect, test } from 'vitest';
import { buildMentionQuote } from './buildMentionQuote.ts';

test('a quote says who was called, and calls nobody but those whom it names', () => {
  const quote = buildMentionQuote('@everyone, doors at nine.\n@here: ask @ben!', {
    authorName: 'Ada',
    channelName: 'news',
  });
  expect(quote).toBe('> everyone, doors at nine.\n> here: ask @ben!\n— Ada · #news');
});
