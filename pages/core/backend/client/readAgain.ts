import { kindOfRequest } from './kindOfRequest.ts';

/** Hardly an answer takes longer, also on a slow line. In milliseconds. */
const patience = 4_000;

/** So many are asked again at once. */
const mostCredit = 5;
/** What each that is answered in time adds to that. */
const earned = 0.2;

/**
 * On a bad line an answer never comes now and then, and many screens need ten of them. What only reads is asked a second
 * time after a while, or once the line has broken off; the answer that comes first counts. A backend that is slow with
 * everything isn't asked twice as much.
 */
export function readAgain(send: typeof fetch): typeof fetch {
  let credit = mostCredit;
  return async (input, init) => {
    const first = send(input, init);
    if (kindOfRequest(input, init) !== 'reading') return first;
    if (!(await isMissing(first, init))) {
      credit = Math.min(credit + earned, mostCredit);
      return first;
    }
    if (credit < 1) return first;
    credit -= 1;
    const both = [first, send(input, init)];
    const answer = await Promise.any(both).catch(({ errors }: AggregateError) => Promise.reject(errors[0]));
    const drop = async (reply: Response) => void (reply !== answer && (await reply.body?.cancel()));
    for (const one of both) one.then(drop).catch(() => {});
    return answer;
  };
}

function isMissing(request: Promise<unknown>, { method, signal }: RequestInit = {}): Promise<boolean> {
  return new Promise(resolve => {
    const timer = setTimeout(resolve, patience, true);
    const finish = (isMissing: boolean) => {
      clearTimeout(timer);
      resolve(isMissing);
    };
    // The client itself repeats what it gets, but no procedure.
    const isLost = () => method === 'POST' && !signal?.aborted && navigator.onLine !== false;
    request.then(
      () => finish(false),
      () => finish(isLost()),
    );
  });
}
