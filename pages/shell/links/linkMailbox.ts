import { createStore, type ReadableStore } from '#core/state/store.ts';

const most = 16;

/** Keeps links that come while nobody reads them: the newest, and none of them twice. */
export function createLinkMailbox<Link>() {
  const waiting = createStore<ReadonlyMap<string, Link>>(new Map());
  let reader: ((link: Link) => void) | undefined;
  return {
    waiting: waiting as ReadableStore<ReadonlyMap<string, Link>>,
    /** `text` is the link as it came. */
    post(text: string, link: Link): void {
      if (reader) reader(link);
      else waiting.update(links => (links.has(text) ? links : new Map([...links, [text, link] as const].slice(-most))));
    },
    /** There is one reader at a time. The answer ends the reading. */
    read(next: (link: Link) => void): () => void {
      reader = next;
      const links = waiting.getSnapshot();
      waiting.set(new Map());
      for (const link of links.values()) next(link);
      return () => {
        if (reader === next) reader = undefined;
      };
    },
  };
}
