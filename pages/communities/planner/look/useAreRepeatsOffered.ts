import { useLoaded } from '#core/loading/useLoaded.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { eventService } from '../../events/eventService.ts';

/** Whether the backend plans further dates by itself, and knows what becomes of them when one date changes. */
export function useAreRepeatsOffered(): boolean {
  const repeats = useLoaded('repeats', eventService.listRepeats);
  // While nobody can say, the choice is offered.
  useUnmissed(repeats);
  return repeats.state !== 'failed' || repeats.error.code !== 'NOT_OFFERED';
}
