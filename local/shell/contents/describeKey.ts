import type { Protocol } from 'devtools-protocol/types/protocol.js';
import type { KeyboardInputEvent } from 'electron';

/** What a page hears of the keys that have no letter, by Electron's name for them. */
const keys: Record<string, { code: string; windowsVirtualKeyCode: number; text?: string }> = {
  Escape: { code: 'Escape', windowsVirtualKeyCode: 27 },
  Tab: { code: 'Tab', windowsVirtualKeyCode: 9 },
  Enter: { code: 'Enter', windowsVirtualKeyCode: 13, text: '\r' },
  Space: { code: 'Space', windowsVirtualKeyCode: 32, text: ' ' },
};
const modifierBits: Record<string, number> = { alt: 1, control: 2, ctrl: 2, meta: 4, shift: 8 };

/** A pressed or released key in the words of the engine's own tools. */
export function describeKey({
  type,
  keyCode,
  modifiers = [],
}: KeyboardInputEvent): Protocol.Input.DispatchKeyEventRequest {
  const letter = { code: `Key${keyCode.toUpperCase()}`, windowsVirtualKeyCode: keyCode.toUpperCase().charCodeAt(0) };
  const key = keyCode === 'Space' ? ' ' : keyCode.length === 1 ? keyCode.toLowerCase() : keyCode;
  return {
    type: type === 'keyUp' ? 'keyUp' : 'keyDown',
    key,
    modifiers: modifiers.reduce((bits, modifier) => bits | (modifierBits[modifier] ?? 0), 0),
    ...(keys[keyCode] ?? letter),
  };
}
