import { expect, test } from 'vitest';
import { readOfficialLinks } from './verificationRequest.ts';

test.each([
  ['https://a.test\n\n https://b.test/path \n', ['https://a.test', 'https://b.test/path']],
  ['', []],
  ['http://a.test', undefined],
  ['observatory', undefined],
  ['https://ada:secret@a.test', undefined],
  [Array.from({ length: 6 }, (_, at) => `https://a.test/${at}`).join('\n'), undefined],
])('official links: %j', (text, links) => {
  expect(readOfficialLinks(text)).toEqual(links);
});
