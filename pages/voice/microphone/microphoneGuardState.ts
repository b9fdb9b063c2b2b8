import type { LifecycleKey } from './lifecycleKey.ts';

/** What one exclusive operation is for. */
export type MicrophoneOperation =
  | 'initial_attach'
  | 'mute'
  | 'unmute'
  | 'mode_switch'
  | 'device_switch'
  | 'permission_denied'
  | 'room_disconnected'
  | 'room_cleanup';

export type MicrophoneEventCode =
  | MicrophoneOperation
  | 'safe_mode_idle'
  | 'track_replaced'
  | 'duplicate_attach_prevented'
  | 'source_isolated'
  | 'track_released'
  | 'app_shutdown'
  | 'processor_detached'
  | 'duplicate_processor_prevented'
  | 'cleanup_skipped'
  | 'cleanup_complete'
  | 'device_removed_fallback'
  | 'permission_restored'
  | 'fallback_standard';

export interface MicrophoneEvent {
  readonly code: MicrophoneEventCode;
  readonly at: string;
  readonly generation: number;
  readonly trackKey?: LifecycleKey | undefined;
  readonly deviceKey?: LifecycleKey | undefined;
}

/** For diagnostics: it holds no device, no name and no sound. */
export interface MicrophoneGuardState {
  readonly active: boolean;
  readonly activeTrackKey?: LifecycleKey | undefined;
  readonly processorAttached: boolean;
  readonly generation: number;
  readonly pendingOperations: number;
  readonly permission: string;
  readonly selectedDeviceKey?: LifecycleKey | undefined;
  readonly lastEvent: MicrophoneEventCode;
  readonly events: readonly MicrophoneEvent[];
}
