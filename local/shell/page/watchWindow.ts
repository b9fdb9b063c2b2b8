import type { PageMessage } from './pageMessages.ts';

/** Reports what a window manager does to the window's page. */
export function watchWindow(tell: (message: PageMessage) => void) {
  for (const focused of [true, false]) {
    addEventListener(focused ? 'focus' : 'blur', () => tell({ kind: 'window-focus', focused }));
  }
  // The question that follows lets the host prevent the closing.
  addEventListener('beforeunload', event => event.preventDefault());
}
