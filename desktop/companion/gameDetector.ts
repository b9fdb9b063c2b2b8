import type { CompanionPreferences } from '../contract/exchanges/companionExchanges.ts';
import { runPowerShell } from '../powershell/runPowerShell.ts';
import { normalizeGameProcessName } from './companionPreferences.ts';

const pause = 5000;
const limits = { timeout: 2000, longestOutput: 256 * 1024 };
const listNames = 'Get-Process | Select-Object -ExpandProperty ProcessName';

type Wishes = Pick<CompanionPreferences, 'gamingAutoDetect' | 'gamingProcessNames'>;

/** Looks every few seconds whether one of the chosen games runs, where the person agreed to that. Nothing read is kept. */
export function createGameDetector(tell: (isRunning: boolean) => void, run = runPowerShell) {
  let games: readonly string[] = [];
  let timer: NodeJS.Timeout | undefined;
  let isLooking = false;

  async function look() {
    if (isLooking) return;
    isLooking = true;
    const wanted = games;
    // A game that loads keeps the machine busy. Without an answer nobody knows, and nothing may change.
    const names = await run(listNames, limits).catch(() => null);
    isLooking = false;
    // The person may have chosen other games meanwhile, or none.
    if (names === null || wanted !== games) return;
    const running = names.split(/\r?\n/).map(normalizeGameProcessName);
    tell(wanted.some(name => running.includes(name)));
  }

  function stop() {
    clearInterval(timer);
    games = [];
  }

  return {
    stop,
    /** Starts, changes or ends the watch as the preferences say. */
    follow({ gamingAutoDetect, gamingProcessNames }: Wishes) {
      const next = process.platform === 'win32' && gamingAutoDetect ? gamingProcessNames : [];
      if (next.join('|') === games.join('|')) return;
      stop();
      if (next.length === 0) return tell(false);
      games = next;
      timer = setInterval(look, pause);
      void look();
    },
  };
}
