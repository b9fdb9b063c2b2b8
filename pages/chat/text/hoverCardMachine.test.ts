/*
 * Plays written sequences of inputs and waits against the machine under fake timers. A number lets
 * that many milliseconds pass, a word calls the input it is mapped to. What the listener heard is
 * joined by blanks and compared, so the initial closed phase, which is no change, doesn't appear.
 */
import { expect, test, vi } from 'vitest';
import { hoverCardMachine } from './hoverCardMachine.ts';

type Step = number | 'enter chip' | 'leave chip' | 'enter card' | 'leave card' | 'focus' | 'blur' | 'escape' | 'press';

// The waits sit on the limits: 349 is one short of the opening delay of 350, and 119 one short of
// the grace of 120 for leaving.
test.each<[string, Step[], string]>([
  ['rests long enough', ['enter chip', 350], 'pending open'],
  ['only passes', ['enter chip', 349, 'leave chip', 500], 'pending closed'],
  ['crosses over to the card', ['enter chip', 350, 'leave chip', 119, 'enter card', 500], 'pending open'],
  ['leaves the card', ['focus', 'enter card', 'leave card', 120], 'open closed'],
  ['comes back in time', ['focus', 'enter chip', 'leave chip', 100, 'enter chip', 500], 'open'],
  ['is on the card when the focus leaves', ['focus', 'enter card', 'blur'], 'open'],
  ['is nowhere when the focus leaves', ['focus', 'blur', 'focus'], 'open closed open'],
  ['presses long, then Escape', ['press', 'escape', 500], 'open closed'],
  ['waits when Escape comes', ['enter chip', 'escape', 500], 'pending closed'],
])('somebody %s', (_, steps, phases) => {
  // This has to come before the machine is made, because setTimeout and clearTimeout are read once
  // and handed over on the next line.
  vi.useFakeTimers();
  const machine = hoverCardMachine({ set: setTimeout, clear: clearTimeout });
  const seen: string[] = [];
  machine.subscribe(phase => void seen.push(phase));
  const inputs = {
    'enter chip': machine.pointerEnterChip,
    'leave chip': machine.pointerLeaveChip,
    'enter card': machine.pointerEnterCard,
    'leave card': machine.pointerLeaveCard,
    focus: machine.focus,
    blur: machine.blur,
    escape: machine.escape,
    press: machine.longPress,
  };
  for (const step of steps) typeof step === 'number' ? vi.advanceTimersByTime(step) : inputs[step]();
  vi.useRealTimers();
  expect(seen.join(' ')).toBe(phases);
});
