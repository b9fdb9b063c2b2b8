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

const isWindowAction = isOneOf<WindowAction>('minimize', 'maximize', 'close');

const isAllowedInterfaceScale = (value: unknown): value is number =>
  typeof value === 'number' && [0.9, 1, 1.1, 1.25].includes(value);

export const windowPayloads: Payloads<WindowRequests> = {
  windowControl: { read: accept(isWindowAction), refusal: 'INVALID_WINDOW_ACTION' },
  windowIsMaximized: null,
  appearanceSetInterfaceScale: { read: accept(isAllowedInterfaceScale), refusal: 'INVALID_UI_SCALE' },
};

export const windowPushes: PushReaders<WindowPushes> = {
  windowMaximizeStateChanged: Boolean,
};
