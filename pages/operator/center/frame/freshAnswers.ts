import type { Fresh } from '#business/contract/businessCalls.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import { answerAlways } from '#core/loading/answerAlways.ts';
import { runAt } from '#core/state/runAt.ts';
import { createStore, type ReadableStore } from '#core/state/store.ts';
import { failure, type ServiceError, type ServiceResult } from '#core/values/serviceResult.ts';
import { wantsSecondFactor } from '../wantsSecondFactor.ts';

type Question<Data> = () => Promise<ServiceResult<Fresh<Data>>>;

interface FreshAnswer<Data> {
  readonly data?: Data;
  /** The backend has decided that there is nothing for this person. */
  readonly refusal?: ServiceError;
  /** Nobody can say what counts now; data beside it did until then. */
  readonly error?: ServiceError;
}

export interface FreshAnswers<Data> extends ReadableStore<ReadonlyMap<Question<Data>, FreshAnswer<Data>>> {
  /** Asks all of these, and again before each answer ends. The answer ends it. */
  follow(questions: Iterable<Question<Data>>): () => void;
  /** Asks all again at once. */
  renew(): void;
}

/** In milliseconds before an end: the next answer should be there by then. */
const lead = 5_000;
const pauseAfterFailure = 5_000;
/** Most operators may open a few of the desks only, and seldom get others while they look. */
const pauseAfterRefusal = 30_000;
const leastPause = 1_000;

/**
 * After all others somebody has decided. A sign-in that doesn't count just now, as after a computer has slept, says
 * nothing about what the person may do.
 */
const unclear = new Set([
  'NETWORK',
  'INVALID_RESPONSE',
  'READ_EXPIRED',
  'RATE_LIMITED',
  'DATA_SOURCE_NOT_CONFIGURED',
  'AUTH_REQUIRED',
  'SESSION_INVALID',
  'SERVER_ERROR',
  'UNFORESEEN',
  // A list has changed while it was read.
  'STATE_CHANGED',
  'INVALID_CURSOR',
]);
/** So services name an answer of which they could make nothing. */
const unread = /_FAILED$|^UNAVAILABLE$/;
const expired = failure('READ_EXPIRED').error;

/** Keeps what counts only for a while, for as long as somebody looks. What was refused is gone at once. */
export function createFreshAnswers<Data>(now = serverClock.now): FreshAnswers<Data> {
  const answers = createStore<ReadonlyMap<Question<Data>, FreshAnswer<Data>>>(new Map());
  const following = new Set<() => void>();

  function keepAsking(question: Question<Data>): () => void {
    const change = (next: (last: FreshAnswer<Data>) => FreshAnswer<Data>) =>
      answers.update(all => new Map(all).set(question, next(all.get(question) ?? {})));
    let turn = 0;
    let stopNext: (() => void) | undefined;
    let stopEnd: (() => void) | undefined;

    async function ask() {
      stopNext?.();
      turn += 1;
      const own = turn;
      const answer = await answerAlways(question);
      if (own !== turn) return;
      if (answer.ok) {
        const { data, until } = answer.data;
        stopEnd?.();
        stopEnd = runAt(until, () => change(last => ({ ...last, error: expired })), now);
        stopNext = runAt(Math.max(until - lead, now() + leastPause), ask, now);
        change(() => ({ data }));
        return;
      }
      const { error } = answer;
      const isRefusal = !unclear.has(error.code) && !unread.test(error.code);
      const isFinal = isRefusal && !wantsSecondFactor(error);
      stopNext = runAt(now() + (isFinal ? pauseAfterRefusal : pauseAfterFailure), ask, now);
      if (isRefusal) {
        stopEnd?.();
        change(() => ({ refusal: error }));
      } else change(last => (last.data !== undefined && !last.error ? last : { ...last, error }));
    }

    void ask();
    following.add(ask);
    return () => {
      // No answer is awaited any more.
      turn = -1;
      stopNext?.();
      stopEnd?.();
      following.delete(ask);
      answers.update(all => new Map([...all].filter(([one]) => one !== question)));
    };
  }

  const followed = new Map<Question<Data>, { count: number; readonly stop: () => void }>();
  /** Whoever stops often follows the same question again at once, as one more desk has opened. It goes on then. */
  function release(question: Question<Data>) {
    const one = followed.get(question);
    if (!one) return;
    one.count -= 1;
    queueMicrotask(() => {
      if (one.count || followed.get(question) !== one) return;
      followed.delete(question);
      one.stop();
    });
  }

  return {
    getSnapshot: answers.getSnapshot,
    subscribe: answers.subscribe,
    follow(questions) {
      const wanted = new Set(questions);
      for (const question of wanted) {
        const one = followed.get(question);
        if (one) one.count += 1;
        else followed.set(question, { count: 1, stop: keepAsking(question) });
      }
      return () => {
        for (const question of wanted) release(question);
      };
    },
    renew() {
      for (const ask of following) ask();
    },
  };
}
