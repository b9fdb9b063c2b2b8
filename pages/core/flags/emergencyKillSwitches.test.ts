import { beforeEach, expect, test, vi } from 'vitest';
import { loggingService } from '../logging/loggingService.ts';
import { safeModeService } from '../recovery/safeModeService.ts';
import { createEmergencyKillSwitches, emergencyKillSwitches } from './emergencyKillSwitches.ts';
import { createFeatureFlagService } from './featureFlagService.ts';
import { pausedBy } from './pausedBy.ts';

const warnings = () => loggingService.getLogs().map(({ message, metadata }) => [message, metadata]);

beforeEach(() => loggingService.clearLogs());

test('flags take the highest layer that names them', () => {
  const flags = createFeatureFlagService('development');
  const listener = vi.fn();
  const leave = flags.subscribe(listener);
  const read = () => [flags.isEnabled('enableBots'), flags.getSnapshot().sources.enableBots];
  expect(read()).toEqual([false, 'defaults']);
  flags.applyRemoteConfig({ enableBots: 'YES ' });
  expect(read()).toEqual([true, 'remote']);
  flags.setRuntimeOverride('enableBots', false);
  expect(read()).toEqual([false, 'runtime']);
  flags.clearRuntimeOverrides();
  expect(read()).toEqual([true, 'remote']);
  flags.applyRemoteConfig({ enableFriends: true });
  expect(read()).toEqual([false, 'defaults']);
  expect(listener).toHaveBeenCalledTimes(4);
  leave();
  flags.clearRemoteConfig();
  expect(listener).toHaveBeenCalledTimes(4);
});

test('values that nobody understands change nothing and are reported', () => {
  const flags = createFeatureFlagService('development');
  flags.applyRemoteConfig({ enableBots: 'maybe', enableFriends: 1, enable_bots: true, constructor: true });
  expect(flags.getFlags()).toEqual(flags.getDefaultFeatureFlags());
  expect(warnings()).toEqual([
    ['Ignoring invalid feature flag value', { key: 'enableBots', source: 'remote' }],
    ['Ignoring invalid feature flag value', { key: 'enableFriends', source: 'remote' }],
    ['Ignoring unknown feature flag key', { key: 'enable_bots', source: 'remote' }],
    ['Ignoring unknown feature flag key', { key: 'constructor', source: 'remote' }],
  ]);
});

test('production has fewer features and takes no overrides from the page', () => {
  const flags = createFeatureFlagService('production');
  expect(createFeatureFlagService('development').isEnabled('enableGoLive')).toBe(true);
  expect(flags.setRuntimeOverride('enableGoLive', true).flags.enableGoLive).toBe(false);
  expect(warnings()).toEqual([['Runtime feature flag override ignored in production', { key: 'enableGoLive' }]]);
});

test('an emergency switch closes a feature whose flag is on', () => {
  const flags = createFeatureFlagService('production');
  const switches = createEmergencyKillSwitches('production', flags);
  switches.applyRemoteConfig({ disableVoiceRooms: 'on', disableBots: true });
  expect(switches.getActiveSwitches()).toEqual(['disableVoiceRooms', 'disableBots']);
  expect(switches.getFeatureAvailability('enableVoiceRooms')).toEqual({
    key: 'enableVoiceRooms',
    enabled: false,
    reason: 'This feature is temporarily unavailable while Corvela operators resolve an issue.',
    killSwitch: 'disableVoiceRooms',
  });
  expect(switches.getFeatureAvailability('enableBots')).toEqual({
    key: 'enableBots',
    enabled: false,
    reason: 'This feature is currently unavailable in this Corvela build.',
  });
  expect(switches.shouldShowEntryPoint('enablePolls')).toBe(true);
  switches.clearRemoteConfig();
  expect(switches.shouldShowEntryPoint('enableVoiceRooms')).toBe(true);
});

test('nobody waits for the operators because of what rests in safe mode', () => {
  vi.spyOn(emergencyKillSwitches, 'isActive').mockReturnValue(true);
  const startup = vi.spyOn(safeModeService, 'getStartupState');
  const codes = [true, false].map(active => {
    startup.mockReturnValue({ active, reason: null, crashCount: 0, disabledServices: [] });
    return pausedBy('disableVoiceRooms')?.error.code;
  });
  vi.restoreAllMocks();
  expect(codes).toEqual(['SAFE_MODE', 'FEATURE_PAUSED']);
});
