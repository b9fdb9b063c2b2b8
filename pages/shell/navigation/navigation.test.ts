import { expect, test, vi } from 'vitest';
import { createNavigation, type Way } from './navigation.ts';

function openNavigation() {
  const navigation = createNavigation();
  const workspace = navigation.guard.register('profile', { ownerKey: 'visit 1', isCurrent: () => true });
  return { ...navigation, workspace };
}

test('goes at once where nothing can be lost, and arrives anew at the same place', async () => {
  const { open, getSnapshot, subscribe } = openNavigation();
  const listener = vi.fn();
  subscribe(listener);
  const alongside = vi.fn(() => expect(getSnapshot().view).toBe('mentionFeed'));
  const arrived = open({ view: 'events', eventId: 'perseids' }, alongside);
  expect(getSnapshot()).toEqual({ view: 'events', eventId: 'perseids' });
  expect([await arrived, await open('events'), await open('events')]).toEqual([true, true, true]);
  expect(listener).toHaveBeenCalledTimes(3);
  expect(alongside).toHaveBeenCalledTimes(1);
});

test('asks before unsaved work is left, and goes where the last click pointed', async () => {
  const { open, getSnapshot, isOnTheWay, guard, workspace } = openNavigation();
  workspace.setDirty(true);
  const [first, second] = [open('events'), open('friends')];
  expect([await first, getSnapshot().view]).toEqual([false, 'mentionFeed']);
  guard.answer(true);
  expect([await second, getSnapshot().view]).toEqual([true, 'friends']);
  const third = open('events');
  guard.answer(false);
  expect([await third, getSnapshot().view, isOnTheWay()]).toEqual([false, 'friends', false]);
});

/** A way that waits for its place until `find` is called. */
function setOut({ prepare }: Pick<ReturnType<typeof createNavigation>, 'prepare'>) {
  const found = Promise.withResolvers<void>();
  let way: Way | undefined;
  const arrived = prepare(async begun => {
    way = begun;
    await found.promise;
    begun.open('discovery');
  });
  return { arrived, isCurrent: () => way?.isCurrent(), find: found.resolve };
}

test('gives up a search when the person goes elsewhere or begins new work', async () => {
  const { workspace, ...navigation } = openNavigation();
  const overtaken = setOut(navigation);
  expect(overtaken.isCurrent()).toBe(true);
  navigation.open('friends');
  expect([overtaken.isCurrent(), await overtaken.arrived]).toEqual([false, false]);
  overtaken.find();

  const disturbed = setOut(navigation);
  workspace.setDirty(true);
  disturbed.find();
  expect([await disturbed.arrived, navigation.getSnapshot().view]).toEqual([false, 'friends']);
  workspace.setDirty(false);

  const last = setOut(navigation);
  last.find();
  expect([await last.arrived, navigation.getSnapshot().view]).toEqual([true, 'discovery']);
});

test('a search that ends nowhere changes nothing, and one that fails says so', async () => {
  const { prepare, getSnapshot } = openNavigation();
  const before = getSnapshot();
  expect(await prepare(async () => {})).toBe(false);
  await expect(prepare(() => Promise.reject(new Error('broken')))).rejects.toThrow('broken');
  expect(getSnapshot()).toBe(before);
});

test('the next person begins at the start', async () => {
  const { open, prepare, clear, getSnapshot } = openNavigation();
  open('events');
  const searching = setOut({ prepare });
  clear();
  searching.find();
  expect([await searching.arrived, getSnapshot()]).toEqual([false, { view: 'mentionFeed' }]);
});
