import type { VoiceDevice } from './voiceDeviceState.ts';

/** A device as somebody chose it. Its id changes when the microphone is allowed for the first time, its name doesn't. */
export interface ChosenDevice {
  readonly id: string;
  readonly label: string;
}

export const systemDevice: ChosenDevice = { id: 'default', label: '' };

const nameless = { audioinput: 'Microphone', audiooutput: 'Speaker' };

export function listDevices(all: readonly MediaDeviceInfo[], kind: keyof typeof nameless): readonly VoiceDevice[] {
  // Windows lists the device for calls a second time.
  return all
    .filter(device => device.kind === kind && device.deviceId !== 'communications')
    .map(({ deviceId, label, groupId }, index) => ({
      deviceId: deviceId || 'default',
      label: label || `${nameless[kind]} ${index + 1}`,
      labelIsFallback: !label,
      groupId,
    }));
}

/** The system's own device stands in for one that isn't there. While all are nameless nobody can tell. */
export function findChosen(devices: readonly VoiceDevice[], { id, label }: ChosenDevice): string {
  if (devices.every(device => device.labelIsFallback)) return id;
  const byName = () => devices.find(device => label && device.label === label);
  return (devices.find(device => device.deviceId === id) ?? byName())?.deviceId ?? 'default';
}

/** Whether the hardware behind a choice has gone. Behind the system's own device stands one of the others. */
export function hasLeft(before: readonly VoiceDevice[], selectedId: string, now: readonly VoiceDevice[]): boolean {
  const selected = before.find(({ deviceId }) => deviceId === selectedId);
  if (!selected || selected.labelIsFallback) return false;
  if (!now.length) return true;
  const hardware = before.find(
    ({ deviceId, groupId }) => deviceId !== 'default' && (deviceId === selectedId || groupId === selected.groupId),
  );
  return hardware !== undefined && !now.some(({ deviceId }) => deviceId === hardware.deviceId);
}
