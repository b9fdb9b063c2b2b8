import { useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { sending } from '../../center/sending.ts';
import { useDecisionRecorder, useDecisionRetry, useSentDecision } from '../../center/unclearDecisions.ts';
import type { SupportWriteRequest, TicketChange } from '../rootSupportService.ts';
import { sendTicketChange } from '../sendTicketChange.ts';
import { supportDeskText } from '../supportDeskText.ts';
import { isAfter } from '../supportRecords.ts';
import { noWork, type TicketWork, ticketWork } from '../ticketWork.ts';
import { describeDelivery } from './describeDelivery.ts';

/** What it says when somebody or something was quicker. */
const conflicts = {
  REVISION_CONFLICT: 'conflict.changed',
  IDEMPOTENCY_MISMATCH: 'conflict.changed',
  DRAFT_UNAVAILABLE: 'conflict.DRAFT_UNAVAILABLE',
  EMAIL_QUEUE_CONFIGURATION_UNAVAILABLE: 'conflict.EMAIL_QUEUE_CONFIGURATION_UNAVAILABLE',
  RECIPIENT_REVIEW_MISMATCH: 'conflict.RECIPIENT_REVIEW_MISMATCH',
  REPLY_CONTENT_UNSAFE: 'conflict.REPLY_CONTENT_UNSAFE',
  REPLY_REVIEW_MISMATCH: 'conflict.REPLY_REVIEW_MISMATCH',
  SOURCE_ORIGIN_UNAVAILABLE: 'conflict.SOURCE_ORIGIN_UNAVAILABLE',
} as const;
const accepted = {
  internal_note: 'accepted.internal_note',
  reply_draft: 'accepted.reply_draft',
  status: 'accepted.other',
  assignment: 'accepted.other',
  reply_queue: 'accepted.reply_queue',
} as const satisfies Record<TicketChange['operation'], string>;

const verbs = {
  internal_note: 'saveNote',
  reply_draft: 'saveDraft',
  status: 'newStatus',
  assignment: 'assignee',
  reply_queue: 'review.queue',
} as const satisfies Record<TicketChange['operation'], string>;

/**
 * Does one thing at a time about a request. When nobody knows whether something was done, it can only be asked for again
 * as it was. `onChanged` is told when the request may have changed.
 */
export function useRootSupportTicketController(ticketId: string, subject: string, onChanged: () => void) {
  const { t } = supportDeskText.useTexts();
  const shell = useShell();
  const kept = shell.use(ticketWork);
  const hasLeft = useHasLeft();
  const work = useStoreValue(kept, all => all.get(ticketId)) ?? noWork;
  const record = useDecisionRecorder();
  const again = useDecisionRetry();
  const sent = useSentDecision(ticketId);
  const [refusal, setRefusal] = useState<string>();
  /** With what the person did last. What they see may not know of it yet. */
  const [ownRevision, setOwnRevision] = useState('0');

  async function carryOut(write: SupportWriteRequest, answerLater: Promise<ServiceResult | undefined>): Promise<void> {
    setRefusal(undefined);
    const answer = (await answerLater) as Awaited<ReturnType<typeof sendTicketChange>> | undefined;
    if (!answer) return;
    if (answer.ok) {
      const { operation } = write.change;
      const { delivery, revision } = answer.data.data;
      if (revision) setOwnRevision(revision);
      const details = operation === 'reply_queue' ? describeDelivery(t, delivery ?? null) : undefined;
      pushToast(t(accepted[operation]), 'success', details);
    } else {
      const { code } = answer.error;
      const conflict = code in conflicts ? conflicts[code as keyof typeof conflicts] : 'failed';
      setRefusal(t(conflict));
      // Whoever has gone on to the next request would believe that this customer has their answer.
      if (hasLeft() && !shell.hasEnded) pushToast(t(conflict), 'error', subject);
    }
    onChanged();
  }

  return {
    work,
    refusal,
    /** Nothing else can be done meanwhile. */
    isBlocked: sent !== undefined,
    isSending: sent?.isSending === true,
    /** Why the same has to be asked for again before anything else. */
    doubt: t(sent?.isContested ? 'conflict.recorded' : 'unclear'),
    change: (changes: Partial<TicketWork>) => kept.change(ticketId, changes),
    /** `revision` is that of the request as the person sees it. */
    async act(revision: string, change: TicketChange): Promise<void> {
      const requestId = crypto.randomUUID();
      const expectedRevision = isAfter(ownRevision, revision) ? ownRevision : revision;
      const caseId = kept.of(ticketId).caseId.trim() || null;
      const write = { ticketId, expectedRevision, requestId, caseId, change };
      const about = { recordId: ticketId, title: subject, verb: t(verbs[change.operation]), topic: 'caseRefusal' };
      await carryOut(write, record(about, sending(sendTicketChange, write)));
    },
    retryWrite: async () => sent && carryOut(sent.wish as SupportWriteRequest, again(sent)),
  };
}

export type TicketActions = ReturnType<typeof useRootSupportTicketController>;
