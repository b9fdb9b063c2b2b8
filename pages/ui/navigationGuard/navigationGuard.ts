/** What a workspace reports of itself: unsaved input, and writes in flight. */
export interface WorkspaceWork {
  dirty: boolean;
  pending: boolean;
}

export interface WorkspaceOwner {
  ownerKey: string;
  /** Work counts only while its owner is the one that the person sees. */
  isCurrent: () => boolean;
}

export interface GuardState {
  /** No window stands behind it, not yet or no longer. */
  disposed: boolean;
  /** False while a change is still being announced: nobody may depart on what only some have heard. */
  stable: boolean;
  /** A departure waits for an answer, or a write is in flight. */
  pending: boolean;
  /** Rises when new work appears, so that an earlier decision no longer holds. */
  revision: number;
}

export type DepartureDecision =
  /** Already approved. */
  | { kind: 'committed' }
  /** The approval or the cancellation follows later. */
  | { kind: 'confirmation'; ticket: symbol }
  /** Neither will follow. */
  | { kind: 'blocked' };

interface Departure {
  ticket: symbol;
  approve: () => void;
  cancel: () => void;
}

export type NavigationGuard = ReturnType<typeof createNavigationGuard>;

/** Decides whether the person may leave a workspace: at once, after a question, or after its writes. */
export function createNavigationGuard() {
  const workspaces = new Map<string, WorkspaceOwner & WorkspaceWork>();
  const listeners = new Set<() => void>();
  let departure: Departure | null = null;
  let isAnnouncing = false;
  let disposed = true;
  let revision = 0;

  const currentWork = () => [...workspaces.values()].filter(workspace => workspace.isCurrent());
  const isDirty = () => currentWork().some(workspace => workspace.dirty);
  const isWriting = () => currentWork().some(workspace => workspace.pending);
  const readState = (): GuardState => ({
    disposed,
    stable: !isAnnouncing,
    pending: departure !== null || isWriting(),
    revision,
  });
  let snapshot = readState();

  function announce() {
    const isNested = isAnnouncing;
    snapshot = readState();
    isAnnouncing = true;
    try {
      for (const listener of listeners) listener();
    } finally {
      isAnnouncing = isNested;
    }
  }

  function settleDeparture(outcome: 'approve' | 'cancel') {
    const settled = departure;
    departure = null;
    announce();
    settled?.[outcome]();
  }

  function report(key: string, owner: WorkspaceOwner, change: Partial<WorkspaceWork>) {
    const workspace = workspaces.get(key);
    if (workspace?.ownerKey !== owner.ownerKey) return;
    const { dirty, pending } = { ...workspace, ...change };
    if (dirty === workspace.dirty && pending === workspace.pending) return;
    if ((dirty && !workspace.dirty) || (pending && !workspace.pending)) revision++;
    workspaces.set(key, { ...owner, dirty, pending });
    if (departure && !isDirty() && !isWriting()) settleDeparture('approve');
    else announce();
  }

  function requestDeparture(approve: () => void, cancel: () => void = () => {}): DepartureDecision {
    if (disposed || isAnnouncing || departure) return { kind: 'blocked' };
    if (!isDirty() && !isWriting()) {
      approve();
      return { kind: 'committed' };
    }
    const ticket = Symbol('departure');
    departure = { ticket, approve, cancel };
    announce();
    return { kind: 'confirmation', ticket };
  }

  return {
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    getSnapshot: () => snapshot,
    readState,

    /** What the question to the person is about; null while there is none. */
    getQuestion: () => (departure ? (isWriting() ? 'writing' : 'unsaved') : null),
    /** The person's answer. It can't approve a departure while writes are in flight. */
    answer(mayLeave: boolean) {
      if (!mayLeave) settleDeparture('cancel');
      else if (!isWriting()) settleDeparture('approve');
    },

    requestDeparture,
    /** Leaves only this workspace. Work elsewhere stays where it is, so nobody is asked about it. */
    leaveWorkspace(key: string, approve: () => void) {
      const work = workspaces.get(key);
      if (work?.dirty || work?.pending) requestDeparture(approve);
      else approve();
    },
    /** For a caller that no longer wants to leave. Its own cancellation isn't called. */
    cancelDeparture(ticket: symbol) {
      if (departure?.ticket !== ticket) return;
      departure = null;
      announce();
    },

    register(key: string, owner: WorkspaceOwner) {
      workspaces.set(key, { ...owner, dirty: false, pending: false });
      return {
        update: (work: WorkspaceWork) => report(key, owner, work),
        setDirty: (dirty: boolean) => report(key, owner, { dirty }),
        setPending: (pending: boolean) => report(key, owner, { pending }),
        leave() {
          report(key, owner, { dirty: false, pending: false });
          if (workspaces.get(key)?.ownerKey === owner.ownerKey) workspaces.delete(key);
        },
      };
    },

    /** Begins to answer, and tells how to end. */
    open() {
      disposed = false;
      announce();
      return () => {
        disposed = true;
        settleDeparture('cancel');
      };
    },
  };
}
