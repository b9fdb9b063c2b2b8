import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import {
  createNavigationGuard,
  type NavigationGuard,
  type WorkspaceOwner,
  type WorkspaceWork,
} from './navigationGuard.ts';

type WorkspaceKey = 'operations-center' | 'community-management' | 'business-owner' | 'podcast-editor';

const GuardContext = createContext<NavigationGuard | null>(null);

function useGuard(): NavigationGuard {
  const guard = useContext(GuardContext);
  if (!guard) throw new Error('Workspace navigation needs a WorkspaceNavigationProvider around it.');
  return guard;
}

function LeaveQuestion({ guard }: { guard: NavigationGuard }) {
  const texts = useUiTexts();
  const question = useSyncExternalStore(guard.subscribe, guard.getQuestion);
  const isWriting = question === 'writing';
  const stay = () => guard.answer(false);
  return (
    <Dialog
      open={question !== null}
      onClose={stay}
      size="s"
      title={isWriting ? texts.leaveSaving : texts.leaveUnsaved}
      actions={
        <>
          <Button onClick={stay} data-dialog-initial-focus>
            {texts.stay}
          </Button>
          <Button kind="danger" busy={isWriting} onClick={() => guard.answer(true)}>
            {texts.leave}
          </Button>
        </>
      }
    >
      {isWriting ? texts.leaveSavingHint : texts.leaveUnsavedHint}
    </Dialog>
  );
}

interface WorkspaceNavigationProviderProps {
  /** Opened by its owner. Without one the window has its own. */
  guard?: NavigationGuard;
  children: ReactNode;
}

/** One for each window: asks before the person leaves a workspace with unsaved or unfinished work. */
export function WorkspaceNavigationProvider({ guard: given, children }: WorkspaceNavigationProviderProps) {
  const [own] = useState(createNavigationGuard);
  useEffect(() => own.open(), [own]);
  const guard = given ?? own;
  return (
    <GuardContext value={guard}>
      {children}
      <LeaveQuestion guard={guard} />
    </GuardContext>
  );
}

export function useWorkspaceNavigation() {
  const guard = useGuard();
  const isReady = !useSyncExternalStore(guard.subscribe, guard.getSnapshot).disposed;
  const { requestDeparture, cancelDeparture } = guard;
  return useMemo(
    () => ({ isReady, guard, requestDeparture, cancelDeparture }),
    [isReady, guard, requestDeparture, cancelDeparture],
  );
}

/** How a workspace reports its work. The functions stay the same and do nothing for an owner that has gone. */
export function useWorkspaceRegistration(key: WorkspaceKey, { ownerKey, isCurrent }: WorkspaceOwner) {
  const guard = useGuard();
  const registration = useRef<ReturnType<NavigationGuard['register']>>(null);
  // Not an effect event: callers read the guard's state while they render.
  const isOwnerCurrent = useRef(isCurrent);
  useLayoutEffect(() => {
    isOwnerCurrent.current = isCurrent;
  });
  useLayoutEffect(() => {
    const registered = guard.register(key, { ownerKey, isCurrent: () => isOwnerCurrent.current() });
    registration.current = registered;
    return () => {
      registration.current = null;
      registered.leave();
    };
  }, [guard, key, ownerKey]);
  return useMemo(
    () => ({
      update: (work: WorkspaceWork) => registration.current?.update(work),
      setDirty: (dirty: boolean) => registration.current?.setDirty(dirty),
      setPending: (pending: boolean) => registration.current?.setPending(pending),
    }),
    [],
  );
}
