import { devicePreferencePersistence } from '#core/storage/devicePreferencePersistence.ts';
import type { PageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { type ChosenDevice, systemDevice } from './deviceList.ts';
import type { ProcessingOptions } from './voiceDeviceState.ts';

export interface DevicePreferences extends ProcessingOptions {
  readonly input: ChosenDevice;
  readonly output: ChosenDevice;
  readonly presenceChimes: boolean;
}

const key = 'zuvan.voice.devices.v1';

export const defaultDevicePreferences: DevicePreferences = {
  input: systemDevice,
  output: systemDevice,
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
  inputSensitivity: 0.1,
  presenceChimes: true,
};

export function readDevicePreferences(storage: PageStorage): DevicePreferences {
  const stored = storage.readJson(key);
  if (!isRecord(stored)) return defaultDevicePreferences;
  const { input, output, inputSensitivity } = stored;
  const flag = (name: 'echoCancellation' | 'noiseSuppression' | 'autoGainControl' | 'presenceChimes') =>
    typeof stored[name] === 'boolean' ? stored[name] : defaultDevicePreferences[name];
  return {
    input: isChosenDevice(input) ? input : systemDevice,
    output: isChosenDevice(output) ? output : systemDevice,
    echoCancellation: flag('echoCancellation'),
    noiseSuppression: flag('noiseSuppression'),
    autoGainControl: flag('autoGainControl'),
    inputSensitivity: limitSensitivity(inputSensitivity),
    presenceChimes: flag('presenceChimes'),
  };
}

export function writeDevicePreferences(storage: PageStorage, preferences: DevicePreferences): void {
  if (!storage.writeJson(key, preferences)) devicePreferencePersistence.reportPreferenceWriteFailure(key);
}

export const limitSensitivity = (value: unknown): number =>
  typeof value === 'number' && Number.isFinite(value)
    ? Math.min(1, Math.max(0.05, value))
    : defaultDevicePreferences.inputSensitivity;

const isChosenDevice = (value: unknown): value is ChosenDevice =>
  isRecord(value) && typeof value.id === 'string' && typeof value.label === 'string';

/** What of the preferences everybody may see. */
export const pickOptions = ({ input: _input, output: _output, ...options }: DevicePreferences) => options;
