import type { UiLanguageCode } from '#contract/languages.ts';
import { untilNextAttempt } from '#core/network/untilNextAttempt.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { kept } from '#shell/kernel/kept.ts';
import { liveCaptionService } from './liveCaptionService.ts';

/** By the streams that they are for: whether somebody still listens against the broadcaster's will. */
type Withdrawals = ReadonlyMap<string, 'asking' | 'unheard'>;

interface CaptionWithdrawals extends ReadableStore<Withdrawals> {
  withdraw(sessionId: string, language: UiLanguageCode): Promise<void>;
}

/**
 * The streams whose broadcaster has taken back their consent to captions, for as long as nobody has confirmed that they
 * have ended. Until then it is asked again and again, whatever screen the person looks at: somebody still listens.
 */
export const captionWithdrawals = kept('captionWithdrawals', (shell): CaptionWithdrawals => {
  const waiting = createStore<Withdrawals>(new Map());
  const mark = (sessionId: string, state: 'asking' | 'unheard') =>
    waiting.update(all => new Map([...all, [sessionId, state]]));
  return {
    getSnapshot: waiting.getSnapshot,
    subscribe: waiting.subscribe,
    async withdraw(sessionId, language) {
      if (waiting.getSnapshot().has(sessionId)) return;
      mark(sessionId, 'asking');
      const request = { action: 'stop', sessionId, userId: shell.userId, language } as const;
      while (!shell.hasEnded && !(await liveCaptionService.request(request)).ok) {
        mark(sessionId, 'unheard');
        await untilNextAttempt();
      }
      waiting.update(all => new Map([...all].filter(([id]) => id !== sessionId)));
    },
  };
});
