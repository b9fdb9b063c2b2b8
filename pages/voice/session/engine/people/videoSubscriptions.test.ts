import { expect, test } from 'vitest';
import { chooseReceivedQuality } from './videoSubscriptions.ts';

const [low, medium, high] = [0, 1, 2];
const ofFive = { visibleParticipantIdentities: [], visibleTileCount: 5, focusedParticipantIdentity: 'ada' };
const ofFour = { ...ofFive, visibleTileCount: 4 };
const asFocus = { ...ofFour, tileSizeByIdentity: { ben: 'focus' } } as const;

test.each([
  ['one small picture of many', ofFive, 'balanced', 'ben', 'excellent', low],
  ['the focused one', ofFive, 'balanced', 'ada', 'excellent', high],
  ['the focused one over a fair connection', ofFive, 'high_quality', 'ada', 'good', medium],
  ['the focused one over a poor connection', ofFive, 'high_quality', 'ada', 'poor', low],
  ['the focused one of who saves data', ofFive, 'data_saver', 'ada', 'excellent', low],
  ['one of few', ofFour, 'balanced', 'ben', 'excellent', medium],
  ['one that is shown large without the focus', asFocus, 'balanced', 'ben', 'excellent', medium],
  ['the same in high quality', asFocus, 'high_quality', 'ben', 'excellent', high],
] as const)('%s is received as large as it is needed', (_what, plan, preset, identity, connection, quality) => {
  expect(chooseReceivedQuality({ ...plan, preset }, identity, connection)).toBe(quality);
});
