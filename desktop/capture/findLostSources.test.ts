import { expect, test } from 'vitest';
import { findLostSources } from './findLostSources.ts';

const displayIds = new Map([
  ['screen:0:0', '71'],
  ['screen:1:0', '72'],
  ['screen:2:0', '73'],
]);

test.each([
  ['linux', '6.1.0', '72', ['screen:1:0']],
  ['win32', '10.0.26100', '72', ['screen:1:0']],
  ['win32', '10.0.22631', '72', ['screen:1:0', 'screen:2:0']],
  ['win32', '10.0.22631', '99', []],
])('on %s %s, without display %s, nobody is shown another one in place of theirs', (platform, release, gone, lost) => {
  expect(findLostSources(displayIds, gone, { platform, release })).toEqual(lost);
});
