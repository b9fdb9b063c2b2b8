import { useMemo, useRef } from 'react';
import { Contained } from '#shell/kernel/Contained.tsx';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useWorkspaceRegistration } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { deskId } from '../deskId.ts';
import type { OperatorDesk, OperatorDeskProps } from '../operatorDesks.ts';

interface OpenDeskProps {
  desk: OperatorDesk;
  /** Something has been done at the desk, so less may wait there. */
  onDone: () => void;
}

/** The desk at which the person works. They are asked before they leave something unsaved there. */
export function OpenDesk({ desk, onDone }: OpenDeskProps) {
  const ownerKey = deskId(desk);
  const { update } = useWorkspaceRegistration('operations-center', { ownerKey, isCurrent: () => true });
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
  return (
    <Contained part={`operations.${ownerKey}`}>
      <Lazy load={desk.load} props={props} />
    </Contained>
  );
}
