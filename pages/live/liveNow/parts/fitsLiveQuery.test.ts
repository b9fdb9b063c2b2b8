import { expect, test } from 'vitest';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { everything } from './createLiveNowResults.ts';
import { fitsLiveQuery } from './fitsLiveQuery.ts';

const share = {
  title: 'Flooding the valley',
  applicationName: '',
  broadcasterUserId: 'deniz',
  broadcasterDisplayName: 'Deniz Akın',
  broadcasterUsername: 'deniz',
  communityName: 'Lindenau',
  channelName: 'Stage',
  category: 'game',
  languageCode: 'tr',
} as LiveShareSession;

test.each([
  [{}, true],
  [{ search: 'deniz' }, true],
  [{ search: 'flooding akın' }, true],
  [{ search: 'AKIN' }, true],
  [{ search: 'gouache' }, false],
  [{ category: 'game' }, true],
  [{ category: 'chat' }, false],
  [{ followingOnly: true }, true],
  [{ language: 'tr' }, true],
  [{ language: 'de' }, false],
])('a friend’s stream in a common community fits %j: %s', (query, fits) => {
  expect(fitsLiveQuery(share, { ...everything, ...query }, ['deniz'])).toBe(fits);
});

test('a stream of which nobody says the language fits none', () => {
  expect(fitsLiveQuery({ ...share, languageCode: '' }, { ...everything, language: 'de' }, [])).toBe(false);
});
