import { BrowserWindow, type Display, type IpcMainInvokeEvent, screen } from 'electron';
import { notificationToastRole } from '../bridge/toastRoles.ts';
import { type DesktopToastPayload, isDesktopToastAction } from '../contract/exchanges/notificationExchanges.ts';
import type { MainWindow } from '../windows/mainWindow.ts';
import { writeNotificationToastDocument } from './notificationToastDocument.ts';
import { buildToastWindow, isSentByToast, placeInCorner } from './toastWindow.ts';

const mostVisible = 3;
const shortestSilence = 2500;

const sizeFor = (count: number) => ({ width: 404, height: count * 126 + (count - 1) * 10 + 4 });

export type DesktopNotificationToastHost = ReturnType<typeof createDesktopNotificationToastHost>;

/** Shows the application's own notification cards over other programs, and hands what people do there to the main window. */
export function createDesktopNotificationToastHost(mainWindow: Pick<MainWindow, 'focusMainWindow' | 'deliver'>) {
  let window: BrowserWindow | null = null;
  /** Oldest first. Those that find no room on the screen wait. */
  let cards: DesktopToastPayload[] = [];
  let drawn: DesktopToastPayload[] = [];
  let lastTone = Number.NEGATIVE_INFINITY;
  let owesTone = false;
  let callCard: BrowserWindow | null = null;

  const visibleCards = () => cards.slice(0, mostVisible);

  function place() {
    const { length } = visibleCards();
    if (!window || !length) return;
    const display = displayInUse(window);
    const isShared = callCard && !callCard.isDestroyed() && display.id === screen.getPrimaryDisplay().id;
    placeInCorner(window, display, sizeFor(length), isShared ? callCard?.getBounds().width : 0);
  }

  function open(): BrowserWindow {
    const opened = buildToastWindow(notificationToastRole, {
      ...sizeFor(1),
      focusable: false,
      title: 'Corvela notifications',
    });
    opened.on('closed', () => {
      window = null;
    });
    return opened;
  }

  async function draw() {
    const visible = visibleCards();
    if (!visible.length) {
      window?.hide();
      return;
    }
    window ??= open();
    const shown = window;
    place();
    try {
      await shown.loadURL(writeNotificationToastDocument(visible, drawn));
    } catch (error) {
      // It was closed meanwhile, as when the application ends.
      if (shown.isDestroyed()) return;
      throw error;
    }
    drawn = visible;
    if (shown.isDestroyed() || !cards.length) return;
    place();
    shown.showInactive();
    if (owesTone) await sound(shown);
  }

  async function sound({ webContents }: BrowserWindow) {
    try {
      await webContents.executeJavaScript(playTone);
      owesTone = false;
    } catch {
      // A newer document has come in between, and sounds in its place.
    }
  }

  function redraw() {
    draw().catch(error => {
      // A newer document has taken the place of this one.
      if (error.code !== 'ERR_ABORTED') console.warn('The notification cards could not be shown:', error);
    });
  }

  screen.on('display-added', place);
  screen.on('display-removed', place);
  screen.on('display-metrics-changed', place);

  return {
    showDesktopNotificationToast(card: DesktopToastPayload) {
      if (cards.some(({ notificationId }) => notificationId === card.notificationId)) return;
      // The clock may have been set back since.
      if (card.soundEnabled && Math.abs(Date.now() - lastTone) >= shortestSilence) {
        owesTone = true;
        lastTone = Date.now();
      }
      cards.push(card);
      // Written anew, the cards on the screen begin their time again: they would stay for as long as others come.
      if (!window || cards.length <= mostVisible) redraw();
      else if (owesTone) void sound(window);
    },

    /** Who calls has the corner: three cards would hide all of it for as long as it rings. */
    standBeside(call: BrowserWindow) {
      callCard = call;
      redraw();
    },

    /** Takes cards away, also those that still wait for their turn. */
    withdraw(notificationIds: readonly string[]) {
      const isWithdrawn = (card: DesktopToastPayload) => notificationIds.includes(card.notificationId);
      const isSeen = visibleCards().some(isWithdrawn);
      cards = cards.filter(card => !isWithdrawn(card));
      if (isSeen) redraw();
    },

    /** Answers whether such a card is on the screen and knows the action. */
    handleDesktopNotificationToastAction(action: string, notificationId: string): boolean {
      const card = visibleCards().find(visible => visible.notificationId === notificationId);
      if (!card || !isDesktopToastAction(action)) return false;
      cards = cards.filter(other => other !== card);
      redraw();
      if (action !== 'dismiss') mainWindow.focusMainWindow();
      mainWindow.deliver('desktopNotificationToastEvent', { action, notificationId });
      return true;
    },

    isDesktopNotificationToastSender: (event: IpcMainInvokeEvent) => isSentByToast(event, window),
  };
}

/** Where the person works: with the focused window, else with any visible one. */
function displayInUse(cardWindow: BrowserWindow): Display {
  const others = BrowserWindow.getAllWindows().filter(window => window !== cardWindow);
  const window = others.find(other => other.isFocused()) ?? others.find(other => other.isVisible());
  return window ? screen.getDisplayMatching(window.getBounds()) : screen.getPrimaryDisplay();
}

/** A short, falling note. */
const playTone = `{
  const audio = new AudioContext();
  const tone = new OscillatorNode(audio, { frequency: 660 });
  const volume = new GainNode(audio, { gain: 0.025 });
  volume.gain.exponentialRampToValueAtTime(0.0001, audio.currentTime + 0.16);
  tone.connect(volume).connect(audio.destination);
  tone.start();
  setTimeout(() => audio.close(), 260);
}`;
