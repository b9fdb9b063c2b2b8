import { expect, test } from 'vitest';
import { obeyDeviceChoice } from './obeyDeviceChoice.ts';

/** Like Chromium, it takes notice of a device only where no other will do. */
function plugIn(...devices: string[]) {
  const media = {
    async getUserMedia({ audio }: { audio: { deviceId?: { exact?: string } } }) {
      const exact = audio.deviceId?.exact;
      if (exact && !devices.includes(exact)) throw new DOMException('There is no such device', 'OverconstrainedError');
      return exact ?? devices[0];
    },
  };
  obeyDeviceChoice(media as never);
  return media;
}

test.each([
  ['the chosen microphone', { ideal: 'headset' }, 'headset'],
  ['one that is only named', 'headset', 'headset'],
  ['the one of the system where the chosen one has gone', { ideal: 'lost' }, 'built-in'],
  ['the one of the system', { ideal: 'default' }, 'built-in'],
])('people are heard through %s', async (_, deviceId, expected) => {
  expect(await plugIn('built-in', 'headset').getUserMedia({ audio: { deviceId } as never })).toBe(expected);
});
