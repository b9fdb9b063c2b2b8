/*
 * Checks that a shrinking column scrolls its entry back only if it was in view before, with sizes
 * and the resize observer faked.
 */
import { render } from '@testing-library/react';
import { afterAll, expect, test, vi } from 'vitest';
import { keepInView } from './keepInView.ts';
import { ScrollArea } from './ScrollArea.tsx';

/**
 * Holds the callback of the latest observer, so that a test can resize by hand.
 */
let resize = () => {};
vi.stubGlobal(
  'ResizeObserver',
  class {
    constructor(tell: () => void) {
      resize = tell;
    }
    observe() {}
    disconnect() {}
  },
);
afterAll(() => vi.unstubAllGlobals());

// With a height of 500, an entry at 460 ends at 492 and was seen; one at 600 ends at 632 and
// wasn't.
test.each([
  { what: 'the last entry in view stays there', top: 460, comes: 1 },
  { what: 'an entry that somebody has scrolled away from stays away', top: 600, comes: 0 },
])('when a column gets shorter, $what', ({ top, comes }) => {
  const { container } = render(
    <ScrollArea>
      <button type="button">Bench</button>
    </ScrollArea>,
  );
  const entry = container.querySelector('button')!;
  const height = vi.spyOn(container.querySelector('.ui-scroll-view')!, 'clientHeight', 'get').mockReturnValue(500);
  const scroll = vi.spyOn(entry, 'scrollIntoView');
  vi.spyOn(entry, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, top, 200, 32));
  keepInView(entry);
  scroll.mockClear();
  resize();
  height.mockReturnValue(400);
  resize();
  expect(scroll).toHaveBeenCalledTimes(comes);
});
