/*
 * Creates a companion window from its row in `companionKinds`, still hidden and without a page, so
 * showing it and loading a page are left to the caller. The look comes last from the preferences,
 * through `applyLook`, which can be run again on an open window when they change. Kinds marked as
 * limited are handed to `holdToLimits` as well.
 */
import { BrowserWindow, type Rectangle } from 'electron';
import type { CompanionPreferences, CompanionWindowType } from '../contract/exchanges/companionExchanges.ts';
import { guardDesktopNavigation } from '../guards/navigationGuard.ts';
import { APP_ICON_PATH, isTrustedAppUrl } from '../start/appConfig.ts';
import { pagePreferences } from '../windows/pagePreferences.ts';
import { offerTextMenu } from '../windows/textMenu.ts';
import { companionKinds } from './companionKinds.ts';
import { holdToLimits } from './holdToLimits.ts';

const isWindows = process.platform === 'win32';

/** A window without a page yet. `place` may leave the position to the system. */
export function buildCompanionWindow(
  type: CompanionWindowType,
  place: Partial<Rectangle>,
  preferences: CompanionPreferences,
): BrowserWindow {
  const { width, height, minWidth, minHeight, isFloating = false, isLimited } = companionKinds[type];
  // On Windows the gaming window gets a solid dark background, and `applyLook` leaves its opacity
  // alone.
  const isOpaqueOverlay = type === 'gaming' && isWindows;
  const isTransparent = isFloating && !isOpaqueOverlay;
  // `place` is spread after the kind's width and height, so a size given there replaces them.
  const window = new BrowserWindow({
    width,
    height,
    ...place,
    minWidth,
    minHeight,
    show: false,
    frame: false,
    maximizable: false,
    fullscreenable: false,
    transparent: isTransparent,
    backgroundColor: isTransparent ? '#00000000' : isOpaqueOverlay ? '#141B24' : '#FFFFFF',
    skipTaskbar: isFloating,
    title: `Corvela Companion ${type}`,
    icon: APP_ICON_PATH,
    webPreferences: pagePreferences,
  });
  applyLook(window, type, preferences);
  guardDesktopNavigation(window.webContents, isTrustedAppUrl);
  offerTextMenu(window.webContents);
  if (isLimited) holdToLimits(window, companionKinds[type]);
  return window;
}

/** What the preferences decide about an open window. */
export function applyLook(window: BrowserWindow, type: CompanionWindowType, preferences: CompanionPreferences) {
  const { isFloating, isOnTop } = companionKinds[type];
  // Floating kinds stay fully opaque here. The dock is on top but not floating, so it does follow
  // the chosen opacity.
  if (type !== 'gaming' || !isWindows) window.setOpacity(isFloating ? 1 : preferences.windowOpacity);
  window.setAlwaysOnTop(isOnTop || preferences.alwaysOnTop, type === 'gaming' ? 'screen-saver' : 'floating');
}
