import type { DeviceSentence } from './deviceSentences.ts';

export interface VoiceDevice {
  /** "default" is whatever the system has chosen. */
  readonly deviceId: string;
  readonly label: string;
  /** Devices are nameless until the microphone has been allowed. */
  readonly labelIsFallback: boolean;
  /** Entries with the same one are the same piece of hardware. */
  readonly groupId: string;
}

export interface ProcessingOptions {
  readonly echoCancellation: boolean;
  readonly noiseSuppression: boolean;
  readonly autoGainControl: boolean;
  /** How loud somebody has to be to count as heard, from 0.05 to 1. */
  readonly inputSensitivity: number;
}

/** What a capture says of itself; null where it says nothing. */
export type ReportedProcessing = {
  readonly [Name in 'echoCancellation' | 'noiseSuppression' | 'autoGainControl']: boolean | null;
};

export interface VoiceDeviceState extends ProcessingOptions {
  readonly isSupported: boolean;
  readonly isLoading: boolean;
  readonly permission: PermissionState | 'unsupported';
  readonly setupStatus: 'idle' | 'ready' | 'denied' | 'unavailable' | 'unsupported' | 'error';
  readonly inputDevices: readonly VoiceDevice[];
  readonly outputDevices: readonly VoiceDevice[];
  readonly selectedInputId: string;
  readonly selectedOutputId: string;
  /** Grows whenever a device comes, goes or changes its name. */
  readonly deviceRevision: number;
  readonly presenceChimes: boolean;
  readonly supportedConstraints: MediaTrackSupportedConstraints;
  readonly microphoneTestActive: boolean;
  readonly microphoneTestAttempted: boolean;
  readonly microphoneTestPassed: boolean;
  readonly microphoneTestProcessing: ReportedProcessing | null;
  /** From 0 to 1. */
  readonly microphoneLevel: number;
  readonly outputTestActive: boolean;
  readonly error: DeviceSentence | null;
  readonly errorKind: 'permission' | 'unavailable' | 'busy' | 'unsupported' | 'output-routing' | 'failed' | null;
  readonly notice: DeviceSentence | null;
}

/** Nobody can be heard, whatever they press. */
export const isMicrophoneUnusable = ({
  permission,
  setupStatus,
}: Pick<VoiceDeviceState, 'permission' | 'setupStatus'>): boolean =>
  permission === 'denied' || setupStatus === 'unavailable' || setupStatus === 'unsupported';
