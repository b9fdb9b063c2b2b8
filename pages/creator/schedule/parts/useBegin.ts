import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { BroadcasterScheduleItem } from '../../channel/scheduleItem.ts';
import { beginPlan } from '../../goLive/beginPlan.ts';
import { ownLiveSessionService } from '../../goLive/ownLiveSessionService.ts';

/** How people go live with what they have planned. Nothing for others, and for those who may not. */
export function useBegin(isOwn: boolean): ((item: BroadcasterScheduleItem) => void) | undefined {
  const shell = useShell();
  const rights = useLoaded(isOwn ? shell.userId : undefined, ownLiveSessionService.getBroadcastDestinations);
  // A press is checked again, and says why somebody may not: nobody has to wait for this at the hour of their stream.
  const hasFailed = useFailure(rights) !== undefined;
  const isAllowed = hasFailed || (rights.state === 'there' && rights.data.allowed);
  return isAllowed ? item => void beginPlan(shell, item) : undefined;
}
