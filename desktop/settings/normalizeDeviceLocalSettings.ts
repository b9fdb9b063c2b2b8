/*
 * Builds complete settings from any stored record, field by field: a value that fits stays, and
 * another gives way to its default. Unknown keys drop out, since the result is put together from
 * named fields. Two older switches repeat what newer fields say, so the newer ones are settled
 * first and the older ones derived from them.
 */
import { isOneOf, isRecord, isText } from '../contract/exchanges/reader.ts';
import type { DeviceLocalSettings } from '../contract/exchanges/settingsExchanges.ts';

type Stored = Record<string, unknown>;

const isVisibility = isOneOf('normal', 'tray');
const isCloseBehavior = isOneOf('tray', 'quit');
const isPlace = isOneOf('feed', 'messages', 'communities');
const isDestination = isOneOf('last', 'feed', 'messages', 'communities');
const isQuietScope = isOneOf('all_notifications', 'sounds_only', 'normal_messages_only');

/** Makes complete settings of whatever is stored. Older files know only `closeToTray` and `launchMinimized`. */
export function normalizeDeviceLocalSettings(stored: Stored): DeviceLocalSettings {
  // The older switch supplies only the fallback: `closeToTray: false` alone gives "quit", but
  // beside a stored "tray" it is ignored and comes out as true.
  const closeBehavior = pick(stored.closeBehavior, isCloseBehavior, stored.closeToTray === false ? 'quit' : 'tray');
  const startupVisibility = pick(
    stored.startupVisibility,
    isVisibility,
    stored.launchMinimized === true ? 'tray' : 'normal',
  );
  // Switches compared with `!== false` are on unless exactly false is stored, so a missing one is
  // on. Those compared with `=== true` are off unless exactly true is stored.
  return {
    schemaVersion: 2,
    selectedMicrophoneId: pick(stored.selectedMicrophoneId, isText, null),
    selectedSpeakerId: pick(stored.selectedSpeakerId, isText, null),
    selectedCameraId: pick(stored.selectedCameraId, isText, null),
    inputVolume: volume(stored.inputVolume),
    outputVolume: volume(stored.outputVolume),
    closeToTray: closeBehavior === 'tray',
    startupVisibility,
    closeBehavior,
    startupDestination: pick(stored.startupDestination, isDestination, 'last'),
    lastSafeLocation: pick(stored.lastSafeLocation, isPlace, null),
    rememberWindowBounds: stored.rememberWindowBounds !== false,
    launchMinimized: startupVisibility === 'tray',
    nativeDesktopEnabled: stored.nativeDesktopEnabled !== false,
    soundEnabled: stored.soundEnabled !== false,
    notifyWhileFocused: stored.notifyWhileFocused !== false,
    taskbarFlash: stored.taskbarFlash !== false,
    trayBadge: stored.trayBadge !== false,
    titlebarBadge: stored.titlebarBadge !== false,
    quietHours: normalizeQuietHours(isRecord(stored.quietHours) ? stored.quietHours : {}),
    launchAtStartupDefaultApplied: stored.launchAtStartupDefaultApplied === true,
  };
}

/**
 * Goes field by field as well, so a stored start time survives even if the rest is missing.
 */
const normalizeQuietHours = (stored: Stored): DeviceLocalSettings['quietHours'] => ({
  enabled: stored.enabled === true,
  startTime: pick(stored.startTime, isText, '22:00'),
  endTime: pick(stored.endTime, isText, '07:00'),
  applyTo: pick(stored.applyTo, isQuietScope, 'normal_messages_only'),
  allowMentions: stored.allowMentions !== false,
});

/**
 * The fallback has a type of its own, which lets null take the place of a missing text.
 */
const pick = <T, Other>(value: unknown, fits: (value: unknown) => value is T, otherwise: Other): T | Other =>
  fits(value) ? value : otherwise;

/**
 * Finite numbers are moved into the range from 0 to 1, while anything else gives 1. JSON can yield
 * Infinity, as from 1e999, and that gives 1 too.
 */
const volume = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) ? Math.min(1, Math.max(0, value)) : 1;
