import type { BrowserWindow, Rectangle, WebContents } from 'electron';
import type {
  CompanionEvent,
  CompanionWindowContext,
  CompanionWindowRequest,
  OpenedWindow,
} from '../contract/exchanges/companionExchanges.ts';
import { push } from '../exchanges/push.ts';
import { pageAddress } from '../start/appConfig.ts';
import { reviveCrashedPage } from '../windows/reviveCrashedPage.ts';
import { scheduleWindowStatePersistence } from '../windows/scheduleWindowStatePersistence.ts';
import { applyLook, buildCompanionWindow } from './buildCompanionWindow.ts';
import { companionKinds } from './companionKinds.ts';
import {
  belowOthers,
  bubbleBounds,
  clampBounds,
  dockBoundsForEdge,
  dockStorageKey,
  gamingBounds,
  homeBounds,
  notificationBounds,
  placeWindow,
  snapToEdges,
} from './companionPlaces.ts';
import { companionWindowKey, validateRequest } from './companionRequest.ts';
import type { CompanionStore } from './companionStore.ts';
import { createSpareWindow } from './spareWindow.ts';

export interface CompanionWindow {
  window: BrowserWindow;
  /** What it was opened for. A later request for the same window changes nothing about it. */
  context: CompanionWindowContext;
  /** It appears once there is something to see, unless it is hidden before. */
  willShow: boolean;
}

interface Needs {
  store: CompanionStore;
  mainWindow(): BrowserWindow | null;
  /** A window was built and has no page yet. */
  onBuilt(companion: CompanionWindow): void;
  /** The person or its page has closed it, though it may only be hidden. */
  onClose(companion: CompanionWindow): void;
  onClosed(companion: CompanionWindow): void;
}

export type CompanionWindows = ReturnType<typeof createCompanionWindows>;

const quietTime = 250;

/** The small windows beside the main one: one for each key, each showing one slice of the application. */
export function createCompanionWindows({ store, mainWindow, onBuilt, onClose, onClosed }: Needs) {
  const open = new Map<string, CompanionWindow>();
  const spare = createSpareWindow(() => buildCompanionWindow('chat', {}, store.preferences));
  const everyPage = () => [...open.values(), ...(spare.current ? [spare.current] : [])];

  function openWindow(value: unknown): OpenedWindow {
    const request = validateRequest(value);
    const key = companionWindowKey(request);
    const companion = open.get(key);
    if (companion) showAgain(companion, request);
    else build(Object.freeze({ ...request, key }));
    return Object.freeze({ key, created: !companion });
  }

  function showAgain(companion: CompanionWindow, { screenShare }: CompanionWindowRequest) {
    const { window, context } = companion;
    const { type } = context;
    companion.willShow = false;
    if (window.isMinimized()) window.restore();
    if (type === 'home' || type === 'bubble' || type === 'gaming')
      placeWindow(window, placeOf(type, window.getBounds()));
    // Its display may have been unplugged while it was hidden.
    if (type === 'dock') placeWindow(window, clampBounds(window.getBounds()));
    if (screenShare)
      push(window.webContents, 'companionEvent', { topic: 'screen-share-request', revision: Date.now() });
    show(window, type);
  }

  function build(context: CompanionWindowContext) {
    const { type, key } = context;
    const { savesBounds, snaps } = companionKinds[type];
    const place = placeOf(type) ?? savedPlaceOf(key) ?? {};
    const prepared = type === 'chat' ? spare.take() : undefined;
    const window = prepared ?? buildCompanionWindow(type, place, store.preferences);
    const companion = { window, context, willShow: !prepared };
    open.set(key, companion);

    window.once('ready-to-show', () => {
      if (type === 'home' || type === 'bubble') placeWindow(window, placeOf(type, window.getBounds()));
      if (companion.willShow) show(window, type);
      companion.willShow = false;
    });
    window.on('close', event => {
      if (store.preferences.closeToTray && (type === 'home' || type === 'dock')) event.preventDefault();
      // From now on it is none of those that the person sees.
      companion.willShow = false;
      window.hide();
      onClose(companion);
    });
    window.on('closed', () => {
      open.delete(key);
      onClosed(companion);
    });
    if (savesBounds) scheduleWindowStatePersistence(window, () => saveBounds(companion), quietTime);
    if (snaps) {
      window.on('moved', () => {
        const bounds = window.getBounds();
        const { x, y } = snapToEdges(bounds);
        if (x !== bounds.x || y !== bounds.y) window.setBounds({ ...bounds, x, y }, true);
      });
    }
    reviveCrashedPage(window);
    onBuilt(companion);
    if (prepared) {
      applyLook(prepared, type, store.preferences);
      prepared.setBounds(place);
      push(prepared.webContents, 'companionEvent', { topic: 'window-taken', revision: Date.now() });
      return show(prepared, type);
    }
    const { key: _key, ...query } = context;
    const texts = Object.entries(query).map(([name, value]) => [name, String(value)]);
    window.loadURL(pageAddress({ zuvanWindow: 'companion', ...Object.fromEntries(texts) })).catch(error => {
      // Whoever is quick has closed it before it had one.
      if (open.get(key) === companion) console.warn('A companion window has no page:', error);
    });
  }

  /** Types without a place of their own open where they were left, or where the system puts them. */
  function placeOf(type: string, otherwise?: Rectangle): Rectangle | undefined {
    const main = mainWindow()?.getBounds() ?? otherwise;
    if (type === 'home') return homeBounds(main);
    if (type === 'bubble') return bubbleBounds(main);
    if (type === 'gaming') return gamingBounds();
    if (type === 'notification') {
      const overlay = open.get('companion:gaming')?.window;
      const first = notificationBounds(overlay?.isVisible() ? overlay.getBounds() : mainWindow()?.getBounds());
      // A card has its place before it is on the screen.
      const taken = [...open.values()].flatMap(({ context, window }) =>
        context.type === 'notification' || (window === overlay && window.isVisible()) ? [window.getBounds()] : [],
      );
      return belowOthers(first, taken);
    }
    if (type === 'dock') {
      const saved = savedPlaceOf(dockStorageKey()) ?? savedPlaceOf('companion:dock');
      return dockBoundsForEdge(store.preferences.dockEdge, 'rail', saved);
    }
    return undefined;
  }

  function savedPlaceOf(key: string): Rectangle | undefined {
    const saved = store.boundsOf(key);
    return saved && clampBounds(saved);
  }

  function saveBounds({ window, context: { type, key } }: CompanionWindow) {
    if (window.isDestroyed() || window.isMinimized() || window.isMaximized()) return;
    const bounds = window.getBounds();
    store.saveBounds(type === 'dock' ? dockStorageKey(bounds) : key, bounds);
  }

  return {
    openWindow,
    saveBounds,
    get: (key: string) => open.get(key),
    all: () => [...open.values()],
    everyPage,
    keepSpare: spare.keep,
    ofPage: (contents: WebContents) =>
      everyPage().find(({ window }) => !window.isDestroyed() && window.webContents === contents),

    hideAll() {
      for (const companion of open.values()) {
        companion.willShow = false;
        companion.window.hide();
      }
    },

    /** Tells the pages of all companion windows but one. */
    broadcast(event: CompanionEvent, except?: WebContents) {
      for (const { window } of everyPage())
        if (window.webContents !== except) push(window.webContents, 'companionEvent', event);
    },
  };
}

function show(window: BrowserWindow, type: keyof typeof companionKinds) {
  if (companionKinds[type].isQuiet) window.showInactive();
  else window.show();
}
