import type { Shell } from '../kernel/shell.ts';
import { readAddress, watchAddress, writeAddress } from './address.ts';
import { openDeepLink } from './followLink.ts';

/** Keeps a browser's address and the place in step, also when people go back and forth. */
export function followAddress(shell: Shell) {
  const { navigation, features } = shell;
  const getAddress = () => location.pathname + location.search;
  let isReading = false;

  function write(): void {
    const before = getAddress();
    const address = writeAddress(navigation.getSnapshot(), shell);
    if (address === null || address === before) return;
    // What only says more exactly where somebody is would stand in their way back.
    const isSamePlace = isReading || before === '/' || address.startsWith(before);
    history[isSamePlace ? 'replaceState' : 'pushState'](null, '', address);
  }

  /** Opens what the address names. Answers whether it names anything. */
  async function open(): Promise<boolean> {
    const found = readAddress(getAddress(), features);
    if (!found) return false;
    isReading = true;
    await ('type' in found ? openDeepLink(shell, found) : navigation.open(found));
    write();
    isReading = false;
    return true;
  }

  const goBackOrForth = () => void open();
  const stopWatching = watchAddress(shell, write);
  addEventListener('popstate', goBackOrForth);
  return {
    open,
    /** The next person begins at the start. */
    stop() {
      removeEventListener('popstate', goBackOrForth);
      stopWatching();
      history.replaceState(null, '', '/');
    },
  };
}
