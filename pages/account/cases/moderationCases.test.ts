import { expect, test } from 'vitest';
import { parseOwnModerationCases } from './moderationCases.ts';

const confirmed = { id: 'a', createdAt: '2026-01-01', reviewStatus: 'confirmed', appealStatus: 'none' };

test.each([
  ['a decision', confirmed, 1],
  ['what is still looked into', { ...confirmed, reviewStatus: 'unreviewed' }, 0],
  ['what an appeal has undone', { ...confirmed, reviewStatus: 'dismissed', appealStatus: 'accepted' }, 1],
  ['a word that nobody knows', { ...confirmed, appealStatus: 'lost' }, 0],
  ['a date that is none', { ...confirmed, createdAt: 'soon' }, 0],
])('%s is listed or not', (_, row, count) => expect(parseOwnModerationCases([row])).toHaveLength(count));
