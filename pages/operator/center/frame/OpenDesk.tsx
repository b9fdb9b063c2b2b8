import { useEffect, useMemo, useRef } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { Contained } from '#shell/kernel/Contained.tsx';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useWorkspaceRegistration } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { OperatorDesk, OperatorDeskProps } from '../operatorDesks.ts';
import { sentDecisions } from './sentDecisions.ts';

interface OpenDeskProps {
  desk: OperatorDesk;
  /** Something has been done at the desk, so less may wait there. */
  onDone: () => void;
}

/** The desk at which the person works. They are asked before they leave something unsaved there, or a decision on its way. */
export function OpenDesk({ desk, onDone }: OpenDeskProps) {
  const ownerKey = centerRouteKey(desk);
  const { update, setPending } = useWorkspaceRegistration('operations-center', { ownerKey, isCurrent: () => true });
  const isPending = useRef(false);
  const props = useMemo<OperatorDeskProps>(
    () => ({
      reportWork(work) {
        const isDone = isPending.current && !work.pending;
        isPending.current = work.pending;
        update(work);
        if (isDone) onDone();
      },
    }),
    [onDone, update],
  );
  const isSending = useStoreValue(useShell().use(sentDecisions).all, all =>
    Array.from(all.values()).some(one => one.desk === ownerKey && one.isSending),
  );
  useEffect(() => {
    if (!isSending) return;
    setPending(true);
    return () => {
      setPending(false);
      onDone();
    };
  }, [isSending, setPending, onDone]);
  return (
    <Contained part={`operations.${ownerKey}`}>
      <Lazy load={desk.load} props={props} />
    </Contained>
  );
}
