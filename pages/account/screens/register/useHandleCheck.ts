import { onceTyped } from '#core/loading/onceTyped.ts';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { checkHandleAvailability } from '../../registration/registrationGateway.ts';
import { isValidHandleCandidate, normalizeHandleCandidate } from '../../registration/registrationRules.ts';

const pause = 350;

/** Asks for the typed name as soon as typing rests. Null until there is an answer for the very name that stands there. */
export function useHandleCheck(typed: string) {
  const candidate = isValidHandleCandidate(typed) ? normalizeHandleCandidate(typed) : null;
  const check = () => checkHandleAvailability(candidate ?? '');
  const answer = useLoaded(candidate ?? undefined, onceTyped(check, pause));
  useFailure(answer);
  const availability = { waiting: null, failed: 'UNKNOWN' } as const;
  return {
    /** The name as it would be, or null while it can't be one. */
    candidate,
    availability: answer.state === 'there' ? answer.data : availability[answer.state],
    retry: answer.reload,
  };
}
