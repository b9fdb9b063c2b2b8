import { createStore, type ReadableStore, type Store } from '#core/state/store.ts';
import { type Kept, kept } from './kept.ts';
import type { Shell } from './shell.ts';

/** Something live of the signed-in person's, such as a call: how it stands, and what can be done with it. */
export interface LiveSession<Snapshot, Service> extends ReadableStore<Snapshot> {
  /** Undefined until somebody has needed it: who isn't in a room has nothing to mute. */
  readonly service: Service | undefined;
  /** Loads all that it takes. Call it when people are about to need it. */
  open(): Promise<Service>;
  start(): () => Promise<void> | undefined;
}

/** Everybody can read from the start how it stands, while its code loads with the first who needs it. */
export const keptSession = <Snapshot, Service extends { leave(): Promise<void> }>(
  name: string,
  idle: Snapshot,
  load: (shell: Shell) => Promise<(snapshot: Store<Snapshot>) => Service>,
): Kept<LiveSession<Snapshot, Service>> =>
  kept(name, shell => {
    const snapshot = createStore(idle);
    let service: Service | undefined;
    return {
      getSnapshot: snapshot.getSnapshot,
      subscribe: snapshot.subscribe,
      get service() {
        return service;
      },
      async open() {
        const create = await load(shell);
        // Who asked before the person left must not speak for the next one.
        if (shell.hasEnded) throw new DOMException('The person has signed out.', 'AbortError');
        service ??= create(snapshot);
        return service;
      },
      start: () => () => service?.leave(),
    };
  });
