import { use } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { findDesk } from './findDesk.ts';
import { DeskFrameContext } from './frame/deskFrame.ts';
import type { OperatorDesk } from './operatorDesks.ts';

/** The desk of this id, if the person may open it. */
export function useOpenDesk(id: string | undefined): OperatorDesk | undefined {
  const desk = findDesk(useShell(), id);
  const { mayOpen } = use(DeskFrameContext);
  return id !== undefined && mayOpen(id) ? desk : undefined;
}
