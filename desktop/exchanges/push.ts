import type { WebContents } from 'electron';
import type { Pushes, PushName } from '../contract/exchanges/exchanges.ts';

/** Tells a page something unasked. A page that has not loaded yet misses it. */
export function push<Name extends PushName>(contents: WebContents, name: Name, value: Pushes[Name]) {
  if (!contents.isDestroyed()) contents.send(name, value);
}
