import type { OpenedWindow } from '../contract/exchanges/companionExchanges.ts';
import type { CompanionWindows } from './companionWindows.ts';

/** While it is on, a small overlay above the game stands in for the home window. It ends with the overlay. */
export function createGamingMode(windows: CompanionWindows, isMainVisible: () => boolean) {
  let isOn = false;
  let hidHome = false;

  const home = () => windows.get('companion:home')?.window;

  return {
    get isOn() {
      return isOn;
    },

    enter(): OpenedWindow {
      if (!isOn) {
        hidHome = home()?.isVisible() ?? false;
        if (hidHome) home()?.hide();
        isOn = true;
      }
      return windows.openWindow({ type: 'gaming' });
    },

    /** Also follows when the overlay closes by itself. */
    end() {
      if (!isOn) return;
      isOn = false;
      windows.get('companion:gaming')?.window.close();
      if (hidHome && !isMainVisible()) home()?.show();
      hidHome = false;
    },
  };
}
