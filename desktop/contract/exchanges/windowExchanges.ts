import type { Payloads, PushReaders } from './exchange.ts';
import { accept, isOneOf } from './reader.ts';

export type WindowAction = 'minimize' | 'maximize' | 'close';

/** A page wants to ask its person before the window closes, has nothing to ask any more, or got a yes. */
export type ClosingWish = 'ask' | 'free' | 'close';

/** Whether the page lives on: in the tray, or behind small windows that show what it lends them. */
export type Closing = 'hide' | 'giveWay' | 'end';

/** `maximized` is true in full screen too. */
export interface WindowRequests {
  windowControl(action: WindowAction): { action: WindowAction; maximized: boolean };
  windowIsMaximized(): { maximized: boolean };
  windowClosing(wish: ClosingWish): void;
  appearanceSetInterfaceScale(scale: number): { scale: number };
}

export interface WindowPushes {
  windowMaximizeStateChanged: boolean;
  windowClosingAsked: Closing;
}

const isWindowAction = isOneOf<WindowAction>('minimize', 'maximize', 'close');
const isClosingWish = isOneOf<ClosingWish>('ask', 'free', 'close');

const ALLOWED_INTERFACE_SCALES = [0.9, 1, 1.1, 1.25];

const isAllowedInterfaceScale = (value: unknown): value is number =>
  typeof value === 'number' && ALLOWED_INTERFACE_SCALES.includes(value);

export const windowPayloads: Payloads<WindowRequests> = {
  windowControl: { read: accept(isWindowAction), refusal: 'INVALID_WINDOW_ACTION' },
  windowIsMaximized: null,
  windowClosing: { read: accept(isClosingWish), refusal: 'INVALID_CLOSING_WISH' },
  appearanceSetInterfaceScale: { read: accept(isAllowedInterfaceScale), refusal: 'INVALID_UI_SCALE' },
};

export const windowPushes: PushReaders<WindowPushes> = {
  windowMaximizeStateChanged: Boolean,
  windowClosingAsked: accept(isOneOf<Closing>('hide', 'giveWay', 'end')),
};
