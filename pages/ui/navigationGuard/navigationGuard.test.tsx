import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createNavigationGuard } from './navigationGuard.ts';
import {
  useWorkspaceNavigation,
  useWorkspaceRegistration,
  WorkspaceNavigationProvider,
} from './WorkspaceNavigationProvider.tsx';

function openGuard() {
  const guard = createNavigationGuard();
  guard.open();
  let isCurrent = true;
  const workspace = guard.register('profile', { ownerKey: 'visit 1', isCurrent: () => isCurrent });
  return { guard, workspace, loseOwner: () => (isCurrent = false) };
}

test('lets a clean workspace go at once, also when its work belongs to an earlier owner', () => {
  const { guard, workspace, loseOwner } = openGuard();
  const approve = vi.fn();
  expect(guard.requestDeparture(approve)).toEqual({ kind: 'committed' });
  workspace.setDirty(true);
  loseOwner();
  expect(guard.requestDeparture(approve)).toEqual({ kind: 'committed' });
  expect(approve).toHaveBeenCalledTimes(2);
});

test('approves only after the question, with the revision that the caller saw', () => {
  const { guard, workspace } = openGuard();
  workspace.setDirty(true);
  const { revision } = guard.readState();
  const approve = vi.fn(() =>
    expect(guard.readState()).toEqual({ disposed: false, stable: true, pending: false, revision }),
  );
  const decision = guard.requestDeparture(approve);
  expect(decision.kind).toBe('confirmation');
  expect(guard.getSnapshot().pending).toBe(true);
  expect(guard.requestDeparture(vi.fn())).toEqual({ kind: 'blocked' });
  expect(approve).not.toHaveBeenCalled();
  guard.answer(true);
  expect(approve).toHaveBeenCalledTimes(1);
});

test('waits for writes: leaves when they are done, asks again when something stays unsaved', () => {
  const { guard, workspace } = openGuard();
  const [approve, cancel] = [vi.fn(), vi.fn()];
  workspace.update({ dirty: true, pending: true });
  guard.requestDeparture(approve, cancel);
  guard.answer(true);
  expect([guard.getQuestion(), approve.mock.calls.length]).toEqual(['writing', 0]);
  workspace.setPending(false);
  expect([guard.getQuestion(), approve.mock.calls.length]).toEqual(['unsaved', 0]);
  guard.answer(false);
  expect(cancel).toHaveBeenCalledTimes(1);

  workspace.setPending(true);
  guard.requestDeparture(approve, cancel);
  workspace.update({ dirty: false, pending: false });
  expect(approve).toHaveBeenCalledTimes(1);
});

test('a withdrawn departure is forgotten; new work raises the revision', () => {
  const { guard, workspace } = openGuard();
  workspace.setDirty(true);
  const { revision } = guard.readState();
  const [approve, cancel] = [vi.fn(), vi.fn()];
  const decision = guard.requestDeparture(approve, cancel);
  if (decision.kind === 'confirmation') guard.cancelDeparture(decision.ticket);
  guard.answer(true);
  expect([approve.mock.calls.length, cancel.mock.calls.length, guard.readState().pending]).toEqual([0, 0, false]);
  workspace.setPending(true);
  expect(guard.readState().revision).toBeGreaterThan(revision);
});

let workspace: ReturnType<typeof useWorkspaceRegistration>;

function Workspace({ onLeave }: { onLeave: () => void }) {
  const { requestDeparture } = useWorkspaceNavigation();
  workspace = useWorkspaceRegistration('operations-center', { ownerKey: 'visit 1', isCurrent: () => true });
  return (
    <button type="button" onClick={() => requestDeparture(onLeave)}>
      Home
    </button>
  );
}

test('asks the person', async () => {
  const onLeave = vi.fn();
  render(
    <WorkspaceNavigationProvider>
      <Workspace onLeave={onLeave} />
    </WorkspaceNavigationProvider>,
  );
  act(() => workspace.setDirty(true));
  const home = screen.getByRole('button', { name: 'Home' });
  fireEvent.click(home);
  fireEvent.click(await screen.findByRole('button', { name: 'Stay' }));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(onLeave).not.toHaveBeenCalled();
  fireEvent.click(home);
  fireEvent.click(await screen.findByRole('button', { name: 'Leave' }));
  expect(onLeave).toHaveBeenCalledTimes(1);
});
