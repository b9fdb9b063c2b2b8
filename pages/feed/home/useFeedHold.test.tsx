import { act, fireEvent, screen } from '@testing-library/react';
import { useRef, useState } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { provide } from '#shell/kernel/service.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { createFeed, feed } from '../items/feed.ts';
import { useFeedHold } from './useFeedHold.ts';

function List() {
  const [count, setCount] = useState(0);
  const top = useRef<HTMLButtonElement>(null);
  useFeedHold(top, count);
  return (
    <ScrollArea>
      <button ref={top} type="button" onClick={() => setCount(3)} />
    </ScrollArea>
  );
}

test('however long the posts take, what comes with them isn’t held back as new', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const store = createFeed({ userId: 'ben', hasEnded: false });
  const setHold = vi.spyOn(store, 'setHold');
  renderInShell(<List />, [{ name: 'home', provides: [provide(feed, store)] }]);
  vi.advanceTimersByTime(60_000);
  expect(setHold).not.toHaveBeenCalled();
  fireEvent.click(screen.getByRole('button'));
  vi.advanceTimersByTime(60_000);
  expect(setHold).toHaveBeenCalledExactlyOnceWith('news');
});

test('nothing moves while somebody looks at a profile from there, and all that waits is shown once they go elsewhere', async () => {
  const store = createFeed({ userId: 'ben', hasEnded: false });
  const [setHold, reveal] = [vi.spyOn(store, 'setHold'), vi.spyOn(store, 'reveal')];
  const show = () => renderInShell(<List />, [{ name: 'home', provides: [provide(feed, store)] }]);
  for (const [to, expected] of [
    [{ view: 'profile', userId: 'ada', returnTo: { view: 'mentionFeed' } }, [[], []]],
    ['friends', [[['nothing']], [[]]]],
  ] as const) {
    const { shell, unmount } = show();
    vi.clearAllMocks();
    await act(async () => void (await shell.navigation.open(to)));
    unmount();
    expect([setHold.mock.calls, reveal.mock.calls]).toEqual(expected);
  }
});
