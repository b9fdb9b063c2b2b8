import { useEffect, useState } from 'react';
import { emailVerification } from './emailVerification.ts';

/** What came of the wish for a mail. */
type MailState = 'sending' | 'requestAccepted' | 'queued' | 'blocked' | 'rateLimited' | 'unavailable';

const pause = 60_000;

/** Sends the mail that confirms an address, and knows how long the next one has to wait. */
export function useVerificationMail(userId: string, onVerified: () => void) {
  const [state, setState] = useState<MailState>();
  const [hasToWait, setWaiting] = useState(false);
  useEffect(() => {
    if (!hasToWait) return;
    const timer = setTimeout(() => setWaiting(false), pause);
    return () => clearTimeout(timer);
  }, [hasToWait]);

  async function send() {
    setState('sending');
    const answer = await emailVerification.resendEmailVerification(userId);
    if (answer.ok && answer.data.alreadyVerified) {
      setState(undefined);
      return onVerified();
    }
    const next = answer.ok
      ? readDelivery(answer.data.deliveryState)
      : answer.error.code === 'RATE_LIMITED'
        ? 'rateLimited'
        : 'unavailable';
    setState(next);
    setWaiting(next !== 'unavailable');
  }
  return { state, hasToWait, send };
}

const readDelivery = (state: string | undefined) =>
  state === 'blocked' || state === 'queued' ? state : 'requestAccepted';
