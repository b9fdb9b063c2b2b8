import type { Pushes, PushName } from '../contract/exchanges/exchanges.ts';

interface Page {
  /** "loading" until the page can listen, "elsewhere" while it shows another document. */
  state(): 'loading' | 'ready' | 'elsewhere';
  push<Name extends PushName>(name: Name, value: Pushes[Name]): void;
}

const longestQueue = 16;

/** Holds what a page must not miss until it has loaded: links, and what a person did outside the window. */
export function createPageMailbox({ state, push }: Page) {
  const held = new Map<PushName, unknown[]>();

  return {
    deliver<Name extends PushName>(name: Name, value: Pushes[Name]) {
      if (state() === 'ready') push(name, value);
      if (state() !== 'loading') return;
      const queue = held.get(name) ?? [];
      const isHeld = queue.some(other => JSON.stringify(other) === JSON.stringify(value));
      if (!isHeld) held.set(name, [...queue, value].slice(-longestQueue));
    },

    /** To be called each time the page has loaded. */
    flush() {
      if (state() !== 'ready') return;
      for (const [name, queue] of held) for (const value of queue) push(name, value as never);
      held.clear();
    },
  };
}
