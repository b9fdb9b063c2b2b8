/*
 * Checks which folders count as final runs and which as smoke runs, with slashes of both kinds,
 * dot segments and the installed application's data.
 */
import { expect, test } from 'vitest';
import { isDesktopSmokeProfile, isFinalE2eProfile } from './profileFolders.ts';

// The first row passes only because capitals and slashes are evened out. The third fails because
// nothing may follow online.
test.each([
  ['C:\\runs\\artifacts\\pr17-e2e\\PR150\\final\\offline', true],
  ['/runs/artifacts/pr124-e2e/any/folder', true],
  ['/runs/artifacts/pr17-e2e/pr150/final/online/more', false],
  ['/runs/artifacts/pr17-e2e/pr151/final/online', false],
  ['/runs/../artifacts/pr124-e2e/any', false],
  ['C:/Users/a/AppData/Roaming/Zuvan/artifacts/pr124-e2e/any', false],
])('final run in %s: %s', (folder, expected) => {
  expect(isFinalE2eProfile(folder)).toBe(expected);
});

// The probe's folder itself is refused, as the rule needs a separator after its name.
test.each([
  ['/runs/artifacts/qa71-harness-probe/first', true],
  ['C:\\artifacts\\pr17-e2e\\desktop-smoke\\pr150-a1\\profile', true],
  ['/artifacts/pr17-e2e/desktop-smoke/pr150-a1/profile/more', false],
  ['/artifacts/pr17-e2e/desktop-smoke/pr151-a1/profile', false],
  ['/artifacts/qa71-harness-probe', false],
  ['/artifacts/qa71-harness-probe/./first', false],
  ['C:/Users/a/AppData/Roaming/Zuvan/artifacts/qa71-harness-probe/first', false],
])('smoke run in %s: %s', (folder, expected) => {
  expect(isDesktopSmokeProfile(folder)).toBe(expected);
});
