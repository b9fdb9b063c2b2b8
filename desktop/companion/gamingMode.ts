import type { OpenedWindow } from '../contract/exchanges/companionExchanges.ts';
import type { CompanionWindows } from './companionWindows.ts';

/** While it is on, a small overlay above the game stands in for the home window. It ends with the overlay. */
export function createGamingMode(windows: Pick<CompanionWindows, 'get' | 'openWindow'>, isMainVisible: () => boolean) {
  let begunBy: 'person' | 'game' | null = null;
  let hidHome = false;
  /** The person closed the overlay that a game had brought. It stays away until the game has ended. */
  let isDismissed = false;

  const home = () => windows.get('companion:home')?.window;

  function enter(by: 'person' | 'game'): OpenedWindow {
    if (!begunBy) {
      begunBy = by;
      hidHome = home()?.isVisible() ?? false;
      if (hidHome) home()?.hide();
    }
    return windows.openWindow({ type: 'gaming' });
  }

  function leave() {
    if (!begunBy) return;
    begunBy = null;
    // First, as the application ends with its last visible window.
    if (hidHome && !isMainVisible()) home()?.show();
    hidHome = false;
    windows.get('companion:gaming')?.window.close();
  }

  return {
    get isOn() {
      return begunBy !== null;
    },
    enter: () => enter('person'),

    /** The person ends it, also by closing the overlay. */
    end() {
      if (begunBy === 'game') isDismissed = true;
      leave();
    },

    /** Told again and again whether one of the chosen games runs. What a person began, no game ends. */
    followGame(isRunning: boolean) {
      if (!isRunning) {
        isDismissed = false;
        if (begunBy === 'game') leave();
      } else if (!begunBy && !isDismissed) enter('game');
    },
  };
}
