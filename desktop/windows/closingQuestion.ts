import { app, autoUpdater, type Event, powerMonitor, type WebContents } from 'electron';
import type { Closing, ClosingWish } from '../contract/exchanges/windowExchanges.ts';
import { onPageGone } from './onPageGone.ts';

/** So long a page may take to show its question, in milliseconds. One that hangs would keep its window for good. */
const patience = 5000;

export type ClosingQuestion = ReturnType<typeof createClosingQuestion>;

/** Lets the main page ask its person before the window closes or the application ends, whoever wants that. */
export function createClosingQuestion(ask: (closing: Closing) => void) {
  let isWanted = false;
  let isOver = false;
  let goOn = () => {};
  let forgetPage = () => {};
  let impatience: NodeJS.Timeout | undefined;

  function free() {
    isWanted = false;
    clearTimeout(impatience);
    forgetPage();
  }

  return {
    hear(page: WebContents, wish: ClosingWish) {
      free();
      if (wish === 'close') goOn();
      if (wish !== 'ask') return;
      isWanted = true;
      forgetPage = onPageGone(page, free);
    },

    /** Whether an end has to wait for the person, after whose yes `close` brings it about again. */
    holdsBack(event: Event, closing: Closing, close: () => void): boolean {
      if (!isWanted || isOver) return false;
      event.preventDefault();
      goOn = close;
      clearTimeout(impatience);
      impatience = setTimeout(() => {
        free();
        close();
      }, patience);
      ask(closing);
      return true;
    },

    /** An update's installer runs already, and a system that shuts down waits for nobody: then no question is asked. */
    giveWayToSystem() {
      const give = () => {
        isOver = true;
      };
      autoUpdater.on('before-quit-for-update', give);
      powerMonitor.on('shutdown', give);
      for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
        process.on(signal, () => {
          give();
          app.quit();
        });
      }
    },
  };
}
