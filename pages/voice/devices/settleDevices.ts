import { type ChosenDevice, findChosen, hasLeft } from './deviceList.ts';
import { type DeviceSentence, deviceSentences } from './deviceSentences.ts';
import type { VoiceDeviceState } from './voiceDeviceState.ts';

export type FoundDevices = Pick<VoiceDeviceState, 'inputDevices' | 'outputDevices'> & {
  readonly permission: PermissionState;
};

/**
 * What is in use now that these devices are there. A choice outlives its device: a headset that comes back is used again.
 */
export function settleDevices(
  before: VoiceDeviceState,
  found: FoundDevices,
  preferred: { readonly input: ChosenDevice; readonly output: ChosenDevice },
): Partial<VoiceDeviceState> {
  const { permission, inputDevices, outputDevices } = found;
  const selectedInputId = findChosen(inputDevices, preferred.input);
  const selectedOutputId = findChosen(outputDevices, preferred.output);
  const isChanged =
    JSON.stringify([before.inputDevices, before.outputDevices]) !== JSON.stringify([inputDevices, outputDevices]);
  const isInputLost = hasLeft(before.inputDevices, before.selectedInputId, inputDevices);
  const isOutputLost = hasLeft(before.outputDevices, before.selectedOutputId, outputDevices);

  function explain(): DeviceSentence | null {
    if (before.permission === 'granted' && permission === 'denied') return deviceSentences.permissionRevoked;
    if (before.permission === 'denied' && permission === 'granted') return deviceSentences.permissionRestored;
    if (isInputLost && inputDevices.length)
      return isOutputLost ? deviceSentences.devicesRemoved : deviceSentences.inputRemoved;
    if (isOutputLost) return deviceSentences.outputRemoved;
    const isMissing = preferred.input.id !== 'default' && selectedInputId === 'default' && inputDevices.length > 0;
    if (before.setupStatus === 'idle' && isMissing) return deviceSentences.defaultInputFallback;
    return isChanged ? null : before.notice;
  }

  const isWithout = isInputLost && !inputDevices.length;
  const isMended = before.errorKind === 'unavailable' && inputDevices.length > 0;
  return {
    ...found,
    setupStatus: permission === 'denied' ? 'denied' : inputDevices.length ? 'ready' : 'unavailable',
    selectedInputId,
    selectedOutputId,
    deviceRevision: before.deviceRevision + (isChanged ? 1 : 0),
    notice: explain(),
    ...(isWithout && { error: deviceSentences.inputUnavailable, errorKind: 'unavailable' as const }),
    ...(isMended && { error: null, errorKind: null }),
  };
}
