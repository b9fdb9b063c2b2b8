import type { WebContents } from 'electron';
import type {
  CompanionEvent,
  CompanionPreferences,
  CompanionWindowType,
  OpenedWindow,
} from '../contract/exchanges/companionExchanges.ts';
import { push } from '../exchanges/push.ts';
import type { MainWindow } from '../windows/mainWindow.ts';
import { answerShortcut } from './answerShortcut.ts';
import { applyLook } from './buildCompanionWindow.ts';
import { dockBoundsForEdge } from './companionPlaces.ts';
import { checkShortcuts, isOwnShortcut, safePreferences } from './companionPreferences.ts';
import { createCompanionShortcuts } from './companionShortcuts.ts';
import { openCompanionStore } from './companionStore.ts';
import { type CompanionWindow, createCompanionWindows } from './companionWindows.ts';
import { createGameDetector } from './gameDetector.ts';
import { createGamingMode } from './gamingMode.ts';
import { createGamingVoice } from './gamingVoice.ts';
import { offersCompanions } from './offersCompanions.ts';

export type CompanionWindowManager = ReturnType<typeof createCompanionWindowManager>;

/** All small windows together, and the mode in which they stand in for the main one. */
export function createCompanionWindowManager(mainWindow: MainWindow, onFewerWindows: () => void) {
  const store = openCompanionStore();
  let focusedConversation = '';
  let expectation: NodeJS.Timeout | undefined;

  const windows = createCompanionWindows({
    store,
    mainWindow: () => mainWindow.window,
    onBuilt({ window, context: { type, conversationId = '' } }) {
      window.on('show', followUse);
      window.on('hide', followUse);
      if (type !== 'chat') return;
      endExpectation();
      window.on('focus', () => setFocusedConversation(conversationId));
      window.on('blur', () => leaveConversation(conversationId));
    },
    onClose({ context }) {
      // The overlay gives way to the home window.
      if (context.type === 'gaming') gaming.end();
      const main = mainWindow.window;
      // The last one stood in for the main window, which knows whether closing leaves the application in the tray.
      if (!isAnyVisible() && main && !main.isVisible() && !main.isMinimized()) main.close();
      onFewerWindows();
    },
    onClosed({ context: { type, conversationId = '' } }) {
      leaveConversation(conversationId);
      if (type === 'gaming') gaming.end();
      followUse();
      onFewerWindows();
    },
  });
  const overlay = () => windows.get('companion:gaming')?.window;
  const gaming = createGamingMode(windows, () => mainWindow.window?.isVisible() ?? false);
  const voice = createGamingVoice({
    overlay: () => overlay()?.webContents,
    showsMessages: () =>
      gaming.isOn &&
      store.preferences.showNotifications &&
      store.preferences.gamingNotificationPolicy === 'room-messages',
  });
  const detector = createGameDetector(gaming.followGame);
  const isAnyVisible = () => windows.all().some(isSeen);
  const shortcuts = createCompanionShortcuts({
    isWanted: name => gaming.isOn || isAnyVisible() || (name === 'toggleMode' && leadsFromAnywhere()),
    chosen: () => store.preferences.shortcuts,
    press: answerShortcut({
      isGaming: () => gaming.isOn,
      toggleMode,
      controlVoice: voice.control,
      tellAll: topic => broadcast(topic),
      tellOverlay(topic) {
        const page = overlay()?.webContents;
        if (page) push(page, 'companionEvent', { topic, revision: Date.now() });
      },
    }),
  });

  /** The usual key copies text in terminals, so it stays theirs unless the main window is in front. */
  const leadsFromAnywhere = () =>
    offersCompanions &&
    (mainWindow.window?.isFocused() || isOwnShortcut('toggleMode', store.preferences.shortcuts.toggleMode));

  /** What small windows need only while people use them. */
  function followUse() {
    shortcuts.follow();
    const isUsed = windows.all().some(one => leadsOn.includes(one.context.type) && one.window.isVisible());
    windows.keepSpare(isUsed || expectation !== undefined);
  }

  /** The next window prepares itself while somebody reads the menu that leads to it. */
  function expectWindow() {
    endExpectation();
    expectation = setTimeout(() => {
      endExpectation();
      followUse();
    }, menuTime);
    windows.keepSpare(true, 0);
  }

  function endExpectation() {
    clearTimeout(expectation);
    expectation = undefined;
  }

  /** Nothing opens by itself where small windows aren't offered. */
  function followGames() {
    if (offersCompanions) detector.follow(store.preferences);
  }

  function setFocusedConversation(conversationId: string) {
    if (conversationId === focusedConversation) return;
    focusedConversation = conversationId;
    mainWindow.tell('companionFocusChanged', { conversationId });
  }

  function leaveConversation(conversationId: string) {
    if (conversationId === focusedConversation) setFocusedConversation('');
  }

  function broadcast(topic: CompanionEvent['topic'], sender?: WebContents): CompanionEvent {
    const event = Object.freeze({ topic, revision: Date.now() });
    if (topic === 'auth' && sender) voice.clearFor(sender);
    windows.broadcast(event, sender);
    return event;
  }

  /** The home window takes the place of the main one. Windows about one thing go, as they belong to the work left. */
  function enterMode(): OpenedWindow & { mainWindowHidden: boolean } {
    // First, as the application ends with its last visible window.
    const opened = windows.openWindow({ type: 'home' });
    for (const { window, context } of windows.all())
      if (context.type !== 'home' && context.type !== 'dock') window.destroy();
    mainWindow.window?.hide();
    return Object.freeze({ ...opened, mainWindowHidden: mainWindow.window !== null });
  }

  function returnToMain(): boolean {
    if (!mainWindow.window) return false;
    mainWindow.focusMainWindow();
    windows.hideAll();
    return true;
  }

  /** Never brings the main window back. */
  function toggleMode() {
    const shown = overlay();
    if (gaming.isOn && shown) {
      if (shown.isVisible()) shown.hide();
      else windows.openWindow({ type: 'gaming' });
    } else if (mainWindow.window && !mainWindow.window.isVisible()) windows.openWindow({ type: 'home' });
    else enterMode();
  }

  /** Fails with a sentence, and then nothing has changed. */
  function setPreferences(patch: Record<string, unknown>): CompanionPreferences {
    checkShortcuts(patch);
    const before = store.preferences;
    const next = safePreferences({ ...before, ...patch });
    const save = () => store.savePreferences(next);
    if (JSON.stringify(next.shortcuts) === JSON.stringify(before.shortcuts)) save();
    else shortcuts.change(next.shortcuts, save);
    for (const { window, context } of windows.all()) applyLook(window, context.type, next);
    const dock = windows.get('companion:dock')?.window;
    if (dock && next.dockEdge !== before.dockEdge)
      dock.setBounds(dockBoundsForEdge(next.dockEdge, 'rail', dock.getBounds()), true);
    followGames();
    broadcast('preferences');
    return next;
  }

  return {
    windows,
    gaming,
    voice,
    get preferences() {
      return store.preferences;
    },
    setPreferences,
    broadcast,
    expectWindow,
    enterMode,
    returnToMain,
    /** The main window has come to the front, or left it. */
    followFocus: () => shortcuts.follow(),
    /** Once windows can be opened. */
    start() {
      followGames();
      shortcuts.follow();
    },
    isAnyVisible,
    ownsWebContents: (page: WebContents) => windows.ofPage(page) !== undefined,
    canReadSession: (page: WebContents) => mayReadSession(windows.ofPage(page)),
    notifySessionChanged() {
      for (const companion of windows.everyPage())
        if (mayReadSession(companion)) push(companion.window.webContents, 'companionSessionChanged', undefined);
    },
    closeAll() {
      detector.stop();
      endExpectation();
      windows.keepSpare(false);
      for (const { window } of windows.all()) window.destroy();
      shortcuts.unregisterGlobalShortcuts();
    },
  };
}

/** From these people open conversations. */
const leadsOn: readonly CompanionWindowType[] = ['home', 'dock', 'bubble'];

/** Longer than anybody reads a menu, in milliseconds. */
const menuTime = 10_000;

const isSeen = ({ window, willShow }: CompanionWindow) => willShow || window.isVisible();

const mayReadSession = (companion: CompanionWindow | undefined): boolean =>
  companion !== undefined && companion.context.type !== 'settings';
