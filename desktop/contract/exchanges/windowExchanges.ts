import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isOneOf } from './reader.ts';

export type WindowAction = 'minimize' | 'maximize' | 'close';

/** `maximized` is true in full screen too. */
export interface WindowRequests {
  windowControl(action: WindowAction): { action: WindowAction; maximized: boolean };
  windowIsMaximized(): { maximized: boolean };
  appearanceSetInterfaceScale(scale: number): { scale: number };
}

export interface WindowPushes {
  windowMaximizeStateChanged: boolean;
}

export const isWindowAction = isOneOf<WindowAction>('minimize', 'maximize', 'close');

export const ALLOWED_INTERFACE_SCALES: readonly number[] = Object.freeze([0.9, 1, 1.1, 1.25]);

export const isAllowedInterfaceScale = (value: unknown): value is number =>
  (ALLOWED_INTERFACE_SCALES as readonly unknown[]).includes(value);

export const normalizeInterfaceScale = (value: unknown): number => (isAllowedInterfaceScale(value) ? value : 1);

export const windowPayloads: Payloads<WindowRequests> = {
  windowControl: { read: accept(isWindowAction), refusal: 'INVALID_WINDOW_ACTION' },
  windowIsMaximized: null,
  appearanceSetInterfaceScale: { read: accept(isAllowedInterfaceScale), refusal: 'INVALID_UI_SCALE' },
};

export const windowPushes: PushReaders<WindowPushes> = {
  windowMaximizeStateChanged: Boolean,
};
