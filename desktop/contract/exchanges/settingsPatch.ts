import { isBoolean, isOneOf, isRecord, isText } from './reader.ts';
import type { SettingsPatch } from './settingsExchanges.ts';

const isNumber = (value: unknown) => typeof value === 'number';
const isPlace = isOneOf('feed', 'messages', 'communities');

const passes: { [Field in keyof SettingsPatch]-?: (value: unknown) => boolean } = {
  selectedMicrophoneId: () => true,
  selectedSpeakerId: () => true,
  selectedCameraId: () => true,
  inputVolume: isNumber,
  outputVolume: isNumber,
  closeToTray: isBoolean,
  startupVisibility: isOneOf('normal', 'tray'),
  closeBehavior: isOneOf('tray', 'quit'),
  startupDestination: value => value === 'last' || isPlace(value),
  lastSafeLocation: value => value === null || isPlace(value),
  rememberWindowBounds: isBoolean,
  launchMinimized: isBoolean,
  nativeDesktopEnabled: isBoolean,
  soundEnabled: isBoolean,
  notifyWhileFocused: isBoolean,
  taskbarFlash: isBoolean,
  trayBadge: isBoolean,
  titlebarBadge: isBoolean,
  quietHours: value => typeof value === 'object' && value !== null,
};

const devices = ['selectedMicrophoneId', 'selectedSpeakerId', 'selectedCameraId'] as const;

/** Takes the known fields that hold a value of their kind and drops the others. */
export function parseSettingsPatch(value: unknown): SettingsPatch | null {
  if (!isRecord(value)) return null;
  const given = (field: keyof SettingsPatch) => Object.hasOwn(value, field);
  const fields = Object.entries(passes).filter(([field, test]) => Object.hasOwn(value, field) && test(value[field]));
  const patch: SettingsPatch = Object.fromEntries(fields.map(([field]) => [field, value[field]]));
  for (const device of devices) if (given(device) && !isText(patch[device])) patch[device] = null;

  // Older pages know only the two booleans.
  if (patch.closeBehavior) patch.closeToTray = patch.closeBehavior === 'tray';
  else if (patch.closeToTray !== undefined && !given('closeBehavior'))
    patch.closeBehavior = patch.closeToTray ? 'tray' : 'quit';
  if (patch.launchMinimized !== undefined && !given('startupVisibility'))
    patch.startupVisibility = patch.launchMinimized ? 'tray' : 'normal';
  return patch;
}
