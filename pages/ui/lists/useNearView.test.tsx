/*
 * Checks that a scrolling list counts as near just as a paragraph inside it does, with a stub that
 * answers as soon as it is asked to observe.
 */
import { render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { ScrollArea } from '../layout/ScrollArea.tsx';
import { useNearView } from './useNearView.ts';

/** As the browser does, it sees only what lies inside its root. */
class Observer {
  readonly observe: (target: Node) => void;
  constructor(tell: (entries: object[]) => void, { root }: { root: Node }) {
    // A node contains itself, so without the first comparison a list watched from inside itself
    // would wrongly pass.
    this.observe = target => tell([{ target, isIntersecting: root !== target && root.contains(target) }]);
  }
  unobserve() {}
}

function List() {
  const list = useRef<HTMLElement>(null);
  const entry = useRef<HTMLParagraphElement>(null);
  const seen = [useNearView(list) && 'list', useNearView(entry) && 'entry'];
  return (
    <ScrollArea ref={list}>
      <p ref={entry}>{seen.join(' and ')}</p>
    </ScrollArea>
  );
}

test('a list that scrolls is seen like what lies in it', () => {
  // Must come before render, whose effects create the observer.
  vi.stubGlobal('IntersectionObserver', Observer);
  render(<List />);
  expect(screen.getByRole('paragraph').textContent).toBe('list and entry');
  vi.unstubAllGlobals();
});
