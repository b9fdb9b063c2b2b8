import { use } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { centerRouteKey } from './centerRouteKey.ts';
import { DeskFrameContext } from './frame/deskFrame.ts';
import { type OperatorDesk, operatorDesks } from './operatorDesks.ts';

/** The desk of this id, if the person may open it. */
export function useOpenDesk(id: string | undefined): OperatorDesk | undefined {
  const { features } = useShell();
  const { mayOpen } = use(DeskFrameContext);
  return features.entriesOf(operatorDesks).find(one => centerRouteKey(one) === id && mayOpen(centerRouteKey(one)));
}
