/*
 * Tests useWantedRecord through a bare component that feeds it a list and a spy. The wish is
 * written straight into the kept desk states, as another place in the app would leave it.
 */
import { act } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { deskStates } from './useDeskState.ts';
import { useWantedRecord } from './useWantedRecord.ts';

/**
 * Starts undefined, which the hook takes as a list that has not arrived yet.
 */
const list = createStore<readonly string[] | undefined>(undefined);
const open = vi.fn();

function Desk() {
  useWantedRecord(useStoreValue(list), item => item, open);
  return null;
}

test('what was chosen in the overview opens once the list is there, and never later in place of something else', () => {
  const { shell } = renderInShell(<Desk />);
  const want = (wantedId: string, wanted?: object) =>
    act(() => shell.use(deskStates).set({ '': { wantedId, wanted } }));
  want('lamp');
  expect(open).not.toHaveBeenCalled();
  act(() => list.set(['kettle', 'lamp']));
  expect(open.mock.calls).toEqual([['lamp']]);

  // The list is already there without a chair, so this wish is dropped at once; a chair that
  // arrives afterwards must not open.
  want('chair');
  act(() => list.set(['chair']));
  expect(open).toHaveBeenCalledOnce();

  // No list holds a table, so the record left along with the id is opened instead.
  const older = { name: 'table' };
  want('table', older);
  expect(open).toHaveBeenLastCalledWith(older);
});
