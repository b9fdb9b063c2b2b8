import type { PageMessage } from './pageMessages.ts';

/** Reports what a window manager does to the window. No event tells of a move. */
export function watchWindow(tell: (message: PageMessage) => void) {
  const place = () => [screenX, screenY, outerWidth, outerHeight, document.visibilityState].join();
  let last = place();
  const look = () => {
    if (place() === last) return;
    last = place();
    tell({ kind: 'window-changed' });
  };
  setInterval(look, 250);
  addEventListener('resize', look);
  document.addEventListener('visibilitychange', look);
  for (const focused of [true, false]) {
    addEventListener(focused ? 'focus' : 'blur', () => tell({ kind: 'window-focus', focused }));
  }
  // The question that follows lets the host prevent the closing.
  addEventListener('beforeunload', event => event.preventDefault());
}
