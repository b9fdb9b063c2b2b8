import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { microphoneTrackGuard } from '../microphone/microphoneTrackGuard.ts';
import { microphoneProcessingService } from './microphoneProcessingService.ts';

const megabyte = 1024 * 1024;
/** A rough size tells enough, and nothing of the machine. */
const memorySizes = [128, 256, 512];

function describeMemory(): string {
  const { memory } = performance as Performance & { memory?: { readonly usedJSHeapSize: number } };
  if (!memory) return '–';
  const size = memorySizes.find(limit => memory.usedJSHeapSize < limit * megabyte);
  return size ? `< ${size} MiB` : '> 512 MiB';
}

/**
 * What those who help with a bad sound ask for, in the words that they search for. It names no device and holds no sound.
 */
export function describeNoise() {
  const noise = microphoneProcessingService.getSnapshot();
  const { generation, lastEvent, selectedDeviceKey } = microphoneTrackGuard.getSnapshot();
  return {
    method: [noise.provider, noise.status, noise.errorCode].filter(Boolean).join(' / '),
    filter: noise.processorStatus,
    startMs: noise.processorInitializationDurationMs,
    microphone: selectedDeviceKey ?? 'default',
    permission: voiceDeviceService.getSnapshot().permission,
    event: `${lastEvent} / ${generation}`,
    memory: describeMemory(),
    supported: noise.capabilities.constraints,
    reported: noise.appliedSettings,
  };
}
