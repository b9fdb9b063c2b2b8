import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { expect, test } from 'vitest';
import { joinWorlds } from './worldBridge.ts';

test('what a page has handed to its preload script is gone once nobody there knows it any more', async () => {
  setFlagsFromString('--expose-gc');
  const collect = runInNewContext('gc') as () => void;
  const node = new EventTarget();
  const listeners = new Set<() => void>();
  let follow: (listener: () => void) => () => void = () => () => {};
  joinWorlds(node, 'page', 'preload', (_, value) => {
    follow = value as typeof follow;
  });
  joinWorlds(node, 'preload', 'page', () => {}).expose('follow', (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  });

  const heard: string[] = [];
  function visitRoom() {
    const room = { name: 'Quiet corner' };
    const stop = follow(() => heard.push(room.name));
    for (const tell of listeners) tell();
    stop();
    return new WeakRef(room);
  }
  const room = visitRoom();
  expect(heard).toEqual(['Quiet corner']);
  await expect
    .poll(() => {
      collect();
      return room.deref() === undefined;
    })
    .toBe(true);
});
