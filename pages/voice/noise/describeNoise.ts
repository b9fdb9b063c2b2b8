import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { microphoneTrackGuard } from '../microphone/microphoneTrackGuard.ts';
import { microphoneProcessingService } from './microphoneProcessingService.ts';

const megabyte = 1024 * 1024;
/** A rough size tells enough, and nothing of the machine. */
const memorySizes = [128, 256, 512];

function describeMemory(): string {
  const { memory } = performance as Performance & { memory?: { readonly usedJSHeapSize: number } };
  if (!memory) return 'unavailable';
  const size = memorySizes.find(limit => memory.usedJSHeapSize < limit * megabyte);
  return size ? `under ${size} MiB` : 'over 512 MiB';
}

/** What those who help with a bad sound ask for. It names no device and holds no sound. */
export function describeNoise(): Readonly<Record<string, string>> {
  const noise = microphoneProcessingService.getSnapshot();
  const { generation, lastEvent, selectedDeviceKey } = microphoneTrackGuard.getSnapshot();
  const { permission } = voiceDeviceService.getSnapshot();
  const list = (flags: object) =>
    Object.entries(flags)
      .map(([name, value]) => `${name}: ${value ?? 'unknown'}`)
      .join(', ');
  return {
    requested: noise.requestedMode,
    applied: noise.appliedMode,
    provider: noise.provider,
    status: [noise.status, noise.errorCode].filter(Boolean).join(', '),
    processor: noise.processorStatus,
    processorStart: noise.processorInitializationDurationMs ? `${noise.processorInitializationDurationMs} ms` : 'none',
    microphone: selectedDeviceKey ?? 'default',
    permission,
    lastEvent: `${lastEvent}, ${generation}`,
    memory: describeMemory(),
    supported: list(noise.capabilities.constraints),
    reported: list(noise.appliedSettings),
  };
}
