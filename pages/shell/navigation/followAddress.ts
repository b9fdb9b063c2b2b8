import type { Shell } from '../kernel/shell.ts';
import { readAddress, watchAddress, writeAddress } from './address.ts';
import { openDeepLink } from './followLink.ts';
import type { Place, ViewName } from './places.ts';

/** Keeps a browser's address and the place in step, also when people go back and forth. */
export function followAddress(shell: Shell) {
  const { navigation, features } = shell;
  const getAddress = () => location.pathname + location.search;
  /** What was shown at each address. The link to a community leads into it, and not back to the page about it. */
  const seen = new Map<string, Place>();
  let view: ViewName | undefined;
  let isReading = false;

  function write(): void {
    const before = getAddress();
    const place = navigation.getSnapshot();
    const address = writeAddress(place, shell);
    // What only says more exactly where somebody is would stand in their way back.
    const { isOneStep } = features.views.get(place.view) ?? {};
    const isCloser = address?.startsWith(`${before}/`) || (isOneStep && address?.split('?')[0] === location.pathname);
    const isSamePlace = isReading || before === '/' || (place.view === view && isCloser);
    view = place.view;
    if (address === null) return;
    if (features.views.get(view)?.addressFollows) seen.delete(address);
    else seen.set(address, place);
    if (address !== before) history[isSamePlace ? 'replaceState' : 'pushState'](null, '', address);
  }

  /** Opens what the address names. Answers whether it names anything. */
  async function open(): Promise<boolean> {
    const named = readAddress(getAddress(), features);
    if (!named) return false;
    const found = 'type' in named ? (seen.get(getAddress()) ?? named) : named;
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
