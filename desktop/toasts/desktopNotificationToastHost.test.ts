import { EventEmitter } from 'node:events';
import { type Rectangle, screen } from 'electron';
import { afterAll, expect, test, vi } from 'vitest';
import { createDesktopNotificationToastHost } from './desktopNotificationToastHost.ts';
import * as toastWindow from './toastWindow.ts';

vi.useFakeTimers();
afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A host whose window notes the cards that it has shown. */
function openHost() {
  const seen = new Set<string>();
  const place: Partial<Rectangle> = {};
  let end: NodeJS.Timeout | undefined;
  const window = Object.assign(new EventEmitter(), {
    /** As in the real document, cards live for seven seconds from when it was written. */
    async loadURL(address: string) {
      const ids = [...decodeURIComponent(address).matchAll(/data-id="(\w+)"/g)].map(([, id = '']) => id);
      for (const id of ids) seen.add(id);
      clearTimeout(end);
      end = setTimeout(() => ids.map(id => cards.handleDesktopNotificationToastAction('dismiss', id)), 7000);
    },
    isDestroyed: () => false,
    setBounds: (bounds: Rectangle) => void Object.assign(place, bounds),
    showInactive() {},
    hide() {},
  });
  vi.spyOn(toastWindow, 'buildToastWindow').mockReturnValue(window as never);
  vi.spyOn(screen, 'getPrimaryDisplay').mockReturnValue({
    workArea: { x: 0, y: 0, width: 1920, height: 1080 },
  } as never);
  const cards = createDesktopNotificationToastHost({ focusMainWindow() {}, deliver() {} });
  const show = (notificationId: string) =>
    cards.showDesktopNotificationToast({
      notificationId,
      title: '',
      body: '',
      closeLabel: '',
      soundEnabled: false,
    } as never);
  return { cards, seen, place, show };
}

test('every card has its turn, also while others keep coming', async () => {
  const { seen, show } = openHost();
  for (const id of ['one', 'two', 'three', 'four', 'five', 'six']) {
    show(id);
    await vi.advanceTimersByTimeAsync(5000);
  }
  expect([...seen]).toContain('six');
});

test('cards that are withdrawn make room, and don’t come later', async () => {
  const { cards, seen, show } = openHost();
  for (const id of ['one', 'two', 'three', 'four', 'five']) show(id);
  cards.withdraw(['one', 'four']);
  await vi.advanceTimersByTimeAsync(0);
  expect([...seen].sort()).toEqual(['five', 'one', 'three', 'two']);
});

test('cards leave the corner to whoever calls', async () => {
  const { cards, place, show } = openHost();
  show('before');
  let hasEnded = false;
  const bounds = { x: 1576, y: 590, width: 324, height: 430 };
  cards.standBeside({ isDestroyed: () => hasEnded, getBounds: () => bounds } as never);
  const end = () => Number(place.x) + Number(place.width);
  expect(end()).toBe(1576);
  show('during');
  expect(end()).toBe(1576);
  hasEnded = true;
  show('after');
  expect(end()).toBe(1900);
});
