import { expect, test } from 'vitest';
import { isTrustedDesktopTopFrame } from './topFrame.ts';

const frame = (url: string) => ({ url });
const ours = frame('ours');

test.each([
  ['the main frame of our page', ours, ours, 'ours', true],
  ['an inner frame', frame('ours'), ours, 'ours', false],
  ['a frame that has navigated', null, ours, 'ours', false],
  ['a page that has gone elsewhere', ours, ours, 'theirs', false],
  ['a frame that has gone elsewhere', frame('theirs'), 'same', 'ours', false],
])('%s', (_, senderFrame, mainFrame, url, trusted) => {
  const sender = {
    isDestroyed: () => false,
    getURL: () => url,
    mainFrame: mainFrame === 'same' ? senderFrame : mainFrame,
  };
  expect(isTrustedDesktopTopFrame({ sender, senderFrame } as never, address => address === 'ours')).toBe(trusted);
});

test('a page that is being torn down', () => {
  const sender = {
    isDestroyed() {
      throw new TypeError('Object has been destroyed');
    },
  };
  expect(isTrustedDesktopTopFrame({ sender, senderFrame: ours } as never, () => true)).toBe(false);
});
