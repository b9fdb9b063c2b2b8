import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isBoolean, isOneOf, isRecord } from './reader.ts';

export type TrayStatus = 'online' | 'idle' | 'dnd' | 'invisible';

/** What happened in the tray. A new status is an action of its own name. */
export interface TrayActionEvent {
  action: 'open' | 'settings' | 'mute' | 'quit' | TrayStatus;
  status: TrayStatus;
  muted: boolean;
}

export interface TrayRequests {
  traySetStatus(status: TrayStatus): { status: TrayStatus };
  traySetMuted(muted: boolean): { muted: boolean };
  traySetCloseToTray(enabled: boolean): { enabled: boolean; supported: boolean };
  trayShowWindow(): void;
  trayQuit(): void;
  startupGetState(): { supported: boolean; enabled: boolean };
  startupSetEnabled(enabled: boolean): { supported: boolean; enabled: boolean };
}

export interface TrayPushes {
  trayAction: TrayActionEvent;
}

const isTrayStatus = isOneOf<TrayStatus>('online', 'idle', 'dnd', 'invisible');
const isOtherAction = isOneOf('open', 'settings', 'mute', 'quit');

export const trayPayloads: Payloads<TrayRequests> = {
  traySetStatus: { read: accept(isTrayStatus), refusal: 'INVALID_TRAY_STATUS' },
  traySetMuted: { read: accept(isBoolean), refusal: 'INVALID_TRAY_MUTED_STATE' },
  traySetCloseToTray: { read: accept(isBoolean), refusal: 'INVALID_CLOSE_TO_TRAY_STATE' },
  trayShowWindow: null,
  trayQuit: null,
  startupGetState: null,
  startupSetEnabled: { read: accept(isBoolean), refusal: 'INVALID_STARTUP_STATE' },
};

export const trayPushes: PushReaders<TrayPushes> = {
  trayAction: value => {
    if (!isRecord(value)) return null;
    const { action, status, muted } = value;
    if (!isOtherAction(action) && !isTrayStatus(action)) return null;
    return isTrayStatus(status) && isBoolean(muted) ? { action, status, muted } : null;
  },
};
