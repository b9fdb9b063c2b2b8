import { isUnclear } from '#core/backend/keepRequestId.ts';
import { answerAlways } from '#core/loading/answerAlways.ts';
import { createStore } from '#core/state/store.ts';
import { createPersonalStorage } from '#core/storage/personalStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import { failure, type ServiceError, type ServiceResult } from '#core/values/serviceResult.ts';
import { kept } from '#shell/kernel/kept.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { deskLists } from '../deskLists.ts';
import { findDesk } from '../findDesk.ts';
import { contested, type SendDecision, type Sending } from '../sending.ts';
import { withSecondFactor } from '../withSecondFactor.ts';

const storageKey = 'zuvan.operatorDecisions.v1';

/** What an operator has decided about one record. */
export interface Decision {
  readonly recordId: string;
  /** What the record is called, and what the operator pressed. */
  readonly title: string;
  readonly verb: string;
  /** Of the texts that explain a refusal. */
  readonly topic: string;
}

export interface SentDecision extends Decision {
  /** The id of the desk where it was made. */
  readonly desk: string;
  readonly wish: unknown;
  readonly isSending: boolean;
  /** It was sent, and nobody knows whether it was recorded. */
  readonly isUnclear: boolean;
  /** The backend knows something else by the same request. */
  readonly isContested?: boolean;
  /** Unknown after a restart: then the desk has it. */
  readonly send?: SendDecision<never>;
  /** What was written for it isn't needed any more. */
  readonly onRecorded?: (() => void) | undefined;
}

/** The backend refuses with these before it has looked at what was sent, so they don't tell what became of it before. */
const unheard = new Set([
  'ACCOUNT_INACTIVE',
  'AUTH_REQUIRED',
  'BUSINESS_VERIFICATION_REQUIRED',
  'FORBIDDEN',
  'MFA_REQUIRED',
  'NOT_CONFIGURED',
  'PERMISSION_DENIED',
  'RATE_LIMITED',
  'ROOT_OWNER_REQUIRED',
  'SERVER_CONTRACT_UNAVAILABLE',
  'SERVER_ERROR',
  'SESSION_INVALID',
  'STEP_UP_REQUIRED',
]);

/** An answer that was made for another sign-in tells nothing either: the backend has done what it was asked. */
const isForOthers = ({ code, status }: ServiceError) => code === 'SESSION_INVALID' && status === undefined;
const isLost = (answer: ServiceResult): boolean =>
  isUnclear(answer) || (!answer.ok && (answer.error.code === 'UNFORESEEN' || isForOthers(answer.error)));

const unsendable = failure('NETWORK', 'What sends a decision could not be loaded.');

function readStored(recordId: string, stored: unknown): SentDecision {
  const { title, verb, topic, desk, wish } = isRecord(stored) ? stored : {};
  const said = { recordId, title: String(title), verb: String(verb), topic: String(topic), desk: String(desk) };
  return { ...said, wish, isSending: false, isUnclear: true };
}

async function loadSend(shell: Shell, desk: string): Promise<SendDecision<never>> {
  const owner = findDesk(shell, desk);
  return (await owner?.loadSend?.().catch(() => undefined)) ?? (async () => unsendable);
}

/**
 * Decisions that are on their way, and those whose answer got lost, by record. They outlive a restart: until it is clear
 * what has become of one, nothing else can be decided about its record, and only the same is sent again.
 */
export const sentDecisions = kept('sentDecisions', shell => {
  const own = createPersonalStorage(shell.userId);
  const left = Object.entries(own.read(storageKey)).map(([id, stored]) => [id, readStored(id, stored)] as const);
  const all = createStore<ReadonlyMap<string, SentDecision>>(new Map(left));

  function change(recordId: string, decision?: SentDecision) {
    const next = new Map(all.getSnapshot());
    if (decision) next.set(recordId, decision);
    else next.delete(recordId);
    all.set(next);
    // Asking again may never settle what is contested, so it ends with the application.
    const stored = Array.from(next)
      .filter(([, { isContested }]) => !isContested)
      .map(([id, { title, verb, topic, desk, wish }]) => [id, { title, verb, topic, desk, wish }]);
    own.write(storageKey, Object.fromEntries(stored));
  }

  /** Answers nothing while nobody knows what has become of it. */
  async function send(decision: SentDecision): Promise<ServiceResult | undefined> {
    const { recordId, desk, wish, isUnclear: isRepeated, onRecorded } = decision;
    // The application may end before the answer comes.
    change(recordId, { ...decision, isSending: true });
    const carryOut = decision.send ?? (await loadSend(shell, desk));
    const answer = await answerAlways(() =>
      withSecondFactor(shell, () => carryOut(wish as never, { shell, isRepeated })),
    );
    deskLists.forget();
    if (shell.hasEnded) return undefined;
    const isContested = !answer.ok && answer.error.code === contested;
    const isOpen =
      isLost(answer) || isContested || (isRepeated && !answer.ok && unheard.has(String(answer.error.code)));
    change(recordId, isOpen ? { ...decision, isSending: false, isUnclear: true, isContested } : undefined);
    if (answer.ok) onRecorded?.();
    return isLost(answer) || isContested ? undefined : answer;
  }

  return {
    all,
    /** The record whose pane is open, which says it itself. */
    openRecord: createStore<string | undefined>(undefined),
    async record(
      decision: Decision & Pick<SentDecision, 'desk' | 'onRecorded'>,
      sending: Sending,
    ): Promise<ServiceResult | undefined> {
      const isBlocked = all.getSnapshot().has(decision.recordId);
      return isBlocked ? undefined : send({ ...decision, ...sending, isSending: false, isUnclear: false });
    },
    retrySameIntent: send,
  };
});
