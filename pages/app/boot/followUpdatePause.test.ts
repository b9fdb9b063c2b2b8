/*
 * Runs the real switch and flag services against a fake host and checks what it was told.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { followUpdatePause } from './followUpdatePause.ts';

afterEach(() => {
  emergencyKillSwitches.clearRemoteConfig();
  featureFlagService.clearRemoteConfig();
});

test('the host looks for updates unless a switch or a flag of the operators says no', () => {
  const setPaused = vi.fn();
  vi.stubGlobal('window', { zuvanDesktop: { updates: { setPaused } } });
  followUpdatePause();
  emergencyKillSwitches.applyRemoteConfig({ disableAutoUpdate: true });
  featureFlagService.applyRemoteConfig({ enableAutoUpdate: false });
  emergencyKillSwitches.clearRemoteConfig();
  featureFlagService.applyRemoteConfig({ enableAutoUpdate: true });
  // Four changes lead to only two more calls. While either the switch or the flag still says no,
  // the result stays true and isn't told again.
  expect(setPaused.mock.calls).toEqual([[false], [true], [false]]);
});
