import { ipcRenderer } from 'electron';
import { type Follow, type Pushes, type PushName, pushReaders } from '../contract/exchanges/exchanges.ts';

const mostHeld = 16;

export const follow =
  <Name extends PushName>(name: Name): Follow<Name> =>
  listener => {
    const relay = (_event: unknown, pushed: unknown) => {
      const value = pushReaders[name](pushed);
      if (value !== null) listener(value);
    };
    ipcRenderer.on(name, relay);
    return () => {
      ipcRenderer.removeListener(name, relay);
    };
  };

/** Keeps what a person has set off while the page was loading for its first listener. */
export function followFromStart<Name extends PushName>(name: Name): Follow<Name> {
  type Pushed = Pushes[Name];
  const listeners = new Set<(pushed: Pushed) => void>();
  const held: Pushed[] = [];
  follow(name)(pushed => {
    for (const listener of listeners) listener(pushed);
    if (listeners.size || held.includes(pushed)) return;
    held.push(pushed);
    if (held.length > mostHeld) held.shift();
  });
  return listener => {
    if (typeof listener !== 'function') return () => {};
    listeners.add(listener);
    for (const pushed of held.splice(0)) listener(pushed);
    return () => {
      listeners.delete(listener);
    };
  };
}
