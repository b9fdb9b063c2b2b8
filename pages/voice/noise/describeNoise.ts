import { voiceDeviceService } from '../devices/voiceDeviceService.ts';
import { lifecycleKey } from '../microphone/lifecycleKey.ts';
import { microphoneTrackGuard } from '../microphone/microphoneTrackGuard.ts';
import { microphoneProcessingService } from './microphoneProcessingService.ts';
import type { NoiseShieldSnapshot } from './noiseShieldState.ts';

const megabyte = 1024 * 1024;
/** A rough size tells enough, and nothing of the machine. */
const memorySizes = [
  [128, 'under-128-mib'],
  [256, '128-256-mib'],
  [512, '256-512-mib'],
] as const;

function describeMemory(): string {
  const { memory } = performance as Performance & { memory?: { readonly usedJSHeapSize: number } };
  if (!memory) return 'unavailable';
  return memorySizes.find(([limit]) => memory.usedJSHeapSize < limit * megabyte)?.[1] ?? 'over-512-mib';
}

/** No page can measure what a filter takes of the processor. Who does the work says where to look. */
function describeProcessor({ appliedMode, provider }: NoiseShieldSnapshot): string {
  if (appliedMode === 'off') return 'inactive';
  return provider === 'chromium_native' ? 'browser-managed' : 'provider-active-external-measurement-required';
}

/**
 * What those who help with a bad sound ask for, in the words that they search for. It names no device and holds no sound.
 */
export function describeNoise() {
  const noise = microphoneProcessingService.getSnapshot();
  const { generation, lastEvent, selectedDeviceKey } = microphoneTrackGuard.getSnapshot();
  const { permission, selectedInputId } = voiceDeviceService.getSnapshot();
  return {
    method: [noise.provider, noise.status, noise.errorCode].filter(Boolean).join(' / '),
    filter: noise.processorStatus,
    startMs: noise.processorInitializationDurationMs,
    microphone: selectedDeviceKey ?? lifecycleKey('device', selectedInputId) ?? 'default',
    permission,
    event: `${lastEvent} / ${generation}`,
    processor: describeProcessor(noise),
    memory: describeMemory(),
    supported: noise.capabilities.constraints,
    reported: noise.appliedSettings,
  };
}
