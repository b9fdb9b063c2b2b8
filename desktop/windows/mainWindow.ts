import { join } from 'node:path';
import { app, BrowserWindow, type Rectangle, screen } from 'electron';
import type { Pushes, PushName } from '../contract/exchanges/exchanges.ts';
import type { Closing } from '../contract/exchanges/windowExchanges.ts';
import { push } from '../exchanges/push.ts';
import { guardDesktopNavigation } from '../guards/navigationGuard.ts';
import { noteMainProcessEvent, notePreloadFailure } from '../health/processHealth.ts';
import { APP_ICON_PATH, DESKTOP_APP_CONFIG, isTrustedAppUrl } from '../start/appConfig.ts';
import type { ClosingQuestion } from './closingQuestion.ts';
import { endWithSession } from './endWithSession.ts';
import { loadPage } from './loadPage.ts';
import { sendWindowMaximizeState } from './maximizeState.ts';
import { createPageMailbox } from './pageMailbox.ts';
import { pagePreferences } from './pagePreferences.ts';
import { reviveCrashedPage } from './reviveCrashedPage.ts';
import { scheduleWindowStatePersistence } from './scheduleWindowStatePersistence.ts';
import { offerTextMenu } from './textMenu.ts';
import { bringIntoView, fitOn, leastSize, loadWindowState, persistWindowState } from './windowState.ts';

interface Needs {
  openExternal(url: string): void;
  waitsForAnswer: ClosingQuestion['holdsBack'];
  /** What closing the window comes to now. */
  foreseeClosing(): Closing;
  remembersBounds(): boolean;
  /** What the page of an automated run has to know. */
  pageArguments(): string[];
  onLoaded(window: BrowserWindow): void;
  /** The window has come to the front, or another has. */
  onFocusMoved(): void;
  onClosed(): void;
}

export type MainWindow = ReturnType<typeof createMainWindow>;

/** The one window that shows the whole application. It may be closed and opened again. */
export function createMainWindow(needs: Needs) {
  const { openExternal, waitsForAnswer, foreseeClosing, remembersBounds, pageArguments } = needs;
  let window: BrowserWindow | null = null;
  let hasLoaded = false;
  /** Maximising shows a hidden window, so it waits until the window may be seen. */
  let maximizesWhenShown = false;

  const mailbox = createPageMailbox({
    state() {
      const page = window?.webContents;
      if (!page || !hasLoaded || page.isLoadingMainFrame() || page.isCrashed()) return 'loading';
      return isTrustedAppUrl(page.getURL()) ? 'ready' : 'elsewhere';
    },
    push: tell,
  });

  function tell<Name extends PushName>(name: Name, value: Pushes[Name]) {
    if (window) push(window.webContents, name, value);
  }

  /** Asks once there is something to see whether nobody is to see it yet. */
  function open(startHidden = () => false) {
    if (window) return;
    const file = getWindowStatePath();
    const workAreas = screen.getAllDisplays().map(display => display.workArea);
    const saved = remembersBounds() ? loadWindowState(file, workAreas) : null;
    const opened = build(saved, pageArguments());
    window = opened;
    hasLoaded = false;
    maximizesWhenShown = saved?.isMaximized ?? false;

    noteMainProcessEvent('window_created');
    opened.webContents.on('preload-error', notePreloadFailure);
    guardDesktopNavigation(opened.webContents, isTrustedAppUrl, openExternal);
    offerTextMenu(opened.webContents);
    scheduleWindowStatePersistence(opened, () => {
      if (remembersBounds()) persistWindowState(opened, file, maximizesWhenShown || opened.isMaximized());
    });
    endWithSession(opened);
    const tellState = () => sendWindowMaximizeState(opened);
    opened.on('maximize', tellState);
    opened.on('unmaximize', tellState);
    opened.on('enter-full-screen', tellState);
    opened.on('leave-full-screen', tellState);
    opened.on('focus', needs.onFocusMoved);
    opened.on('blur', needs.onFocusMoved);
    opened.once('ready-to-show', () => {
      if (!startHidden()) show();
      tellState();
    });
    opened.webContents.on('did-finish-load', () => {
      hasLoaded = true;
      tellState();
    });
    // While "did-finish-load" is told, the page still counts as loading.
    opened.webContents.on('did-stop-loading', mailbox.flush);
    reviveCrashedPage(opened);
    opened.on('close', event => {
      const closing = foreseeClosing();
      if (waitsForAnswer(event, closing, () => opened.close()) || closing === 'end') return;
      event.preventDefault();
      opened.hide();
    });
    opened.on('closed', () => {
      window = null;
      needs.onClosed();
    });
    void loadPage(opened).then(() => opened.isDestroyed() || needs.onLoaded(opened));
  }

  function show() {
    if (window) bringIntoView(window);
    if (maximizesWhenShown) window?.maximize();
    maximizesWhenShown = false;
    window?.show();
  }

  return {
    get window() {
      return window;
    },
    open,
    /** Brings the window to the front, from the tray and from the dock as well. */
    focusMainWindow() {
      if (!app.isReady()) return;
      if (!window) return open();
      if (window.webContents.isCrashed()) window.webContents.reload();
      if (window.isMinimized()) window.restore();
      show();
      window.focus();
    },
    /** Tells the page that is there now. */
    tell,
    /** Tells the page as soon as it can listen. */
    deliver: mailbox.deliver,
  };
}

const getWindowStatePath = () => join(app.getPath('userData'), 'window-state.json');

function build(place: Rectangle | null, additionalArguments: string[]): BrowserWindow {
  const { name, window } = DESKTOP_APP_CONFIG;
  const { width, height } =
    place ?? fitOn([screen.getPrimaryDisplay()], { width: window.defaultWidth, height: window.defaultHeight });
  const least = leastSize();
  const built = new BrowserWindow({
    width,
    height,
    ...(place && { x: place.x, y: place.y }),
    minWidth: least.width,
    minHeight: least.height,
    show: false,
    frame: false,
    transparent: false,
    autoHideMenuBar: true,
    title: name,
    icon: APP_ICON_PATH,
    backgroundColor: window.backgroundColor,
    webPreferences: { ...pagePreferences, ...(additionalArguments.length && { additionalArguments }) },
  });
  built.setMenuBarVisibility(false);
  return built;
}
