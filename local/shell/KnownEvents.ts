import { EventEmitter } from 'node:events';
import { gap } from './namedGaps.ts';

/** Refuses listeners for events that would never come. */
export class KnownEvents extends EventEmitter {
  constructor(name: string, events: string[]) {
    super();
    this.setMaxListeners(0);
    const known = new Set<string | symbol>([...events, 'newListener', 'removeListener']);
    this.on('newListener', event => known.has(event) || gap(`${name}.on('${String(event)}')`));
  }
}
