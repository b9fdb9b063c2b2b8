import type { OpenedWindow } from '../contract/exchanges/companionExchanges.ts';
import type { CompanionWindows } from './companionWindows.ts';

type Source = 'manual' | 'auto';

export type GamingMode = ReturnType<typeof createGamingMode>;

/** While it is on, the overlay stands in for the home window. It ends with the overlay. */
export function createGamingMode(windows: CompanionWindows, isMainVisible: () => boolean) {
  let source: Source | null = null;
  let hidHome = false;
  /** The person has ended it while the game goes on: it must not come back by itself. */
  let isDismissed = false;

  const home = () => windows.get('companion:home')?.window;
  const overlay = () => windows.get('companion:gaming')?.window;

  function enter(wanted: Source): OpenedWindow {
    if (!source) {
      hidHome = home()?.isVisible() ?? false;
      if (hidHome) home()?.hide();
      source = wanted;
    }
    return windows.openWindow({ type: 'gaming' });
  }

  /** Also follows when the overlay closes by itself. */
  function end(byPerson: boolean) {
    if (!source) return;
    if (source === 'auto' && byPerson) isDismissed = true;
    source = null;
    overlay()?.close();
    if (hidHome && !isMainVisible()) home()?.show();
    hidHome = false;
  }

  return {
    get isOn() {
      return source !== null;
    },
    enter,
    end,
    /** What a look at the running programs means. */
    follow(isGameRunning: boolean) {
      if (!isGameRunning) {
        isDismissed = false;
        if (source === 'auto') end(false);
      } else if (!source && !isDismissed) enter('auto');
    },
  };
}
