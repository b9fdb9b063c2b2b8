import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { isUnheard } from '../../center/unclearDecisions.ts';
import { withSecondFactor } from '../../center/withSecondFactor.ts';
import { supportDeskService, type TicketChange, type TicketWrite } from '../supportDeskService.ts';
import { supportDeskText } from '../supportDeskText.ts';
import { isAfter } from '../supportRecords.ts';
import { noWork, type TicketWork, ticketWork } from '../ticketWork.ts';
import { describeDelivery } from './describeDelivery.ts';

/** After these nobody knows whether the backend did it. */
const unclear = new Set(['NETWORK', 'INVALID_RESPONSE', 'SESSION_INVALID']);
const accessLost = new Set([
  'PERMISSION_DENIED',
  'AUTH_REQUIRED',
  'ACCOUNT_INACTIVE',
  'MFA_REQUIRED',
  'STEP_UP_REQUIRED',
]);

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

/** What was typed meanwhile is something else, and stays. */
function withoutDone(work: TicketWork, { change, caseId }: TicketWrite): Partial<TicketWork> {
  const done = 'body' in change ? change.body : undefined;
  return {
    ...(change.operation === 'internal_note' && work.note === done && { note: '' }),
    ...(change.operation === 'reply_draft' && work.reply === done && { reply: '' }),
    ...(work.caseId.trim() === (caseId ?? '') && { caseId: '' }),
  };
}

interface TicketChangeOptions {
  /** Told when the request may have changed. */
  onChanged(): void;
  checkAccess(): void;
}

/**
 * Does one thing at a time about a request. When nobody knows whether something was done, it can only be asked for again
 * as it was, also after a restart.
 */
export function useTicketChange(ticketId: string, { onChanged, checkAccess }: TicketChangeOptions) {
  const { t } = supportDeskText.useTexts();
  const shell = useShell();
  const kept = shell.use(ticketWork);
  const work = useStoreValue(kept, all => all.get(ticketId)) ?? noWork;
  const [refusal, setRefusal] = useState<string>();
  /** With what the person did last. What they see may not know of it yet. */
  const [ownRevision, setOwnRevision] = useState('0');

  async function carryOut(write: TicketWrite, isRepeated = false): Promise<void> {
    setRefusal(undefined);
    kept.change(ticketId, { open: write, isSending: true });
    const answer = await withSecondFactor(shell, () => supportDeskService.carryOut(write));
    if (shell.hasEnded) return;
    if (!answer.ok && (unclear.has(answer.error.code) || (isRepeated && isUnheard(answer)))) {
      return kept.change(ticketId, { isSending: false });
    }
    const done = answer.ok ? withoutDone(kept.of(ticketId), write) : {};
    kept.change(ticketId, { ...done, open: undefined, isSending: false });
    if (answer.ok) {
      const { operation } = write.change;
      const { delivery, revision } = answer.data.data;
      if (revision) setOwnRevision(revision);
      const details = operation === 'reply_queue' ? describeDelivery(t, delivery ?? null) : undefined;
      pushToast(t(accepted[operation]), 'success', details);
    } else {
      const { code } = answer.error;
      setRefusal(t(code in conflicts ? conflicts[code as keyof typeof conflicts] : 'failed'));
      if (accessLost.has(code)) checkAccess();
    }
    onChanged();
  }

  return {
    work,
    refusal,
    isBlocked: work.open !== undefined,
    change: (changes: Partial<Pick<TicketWork, 'note' | 'reply' | 'caseId'>>) => kept.change(ticketId, changes),
    /** `revision` is that of the request as the person sees it. */
    async act(revision: string, change: TicketChange): Promise<void> {
      const { open, caseId } = kept.of(ticketId);
      if (open) return;
      const requestId = crypto.randomUUID();
      const expectedRevision = isAfter(ownRevision, revision) ? ownRevision : revision;
      await carryOut({ ticketId, expectedRevision, requestId, caseId: caseId.trim() || null, change });
    },
    repeat: async () => {
      const { open, isSending } = kept.of(ticketId);
      if (open && !isSending) await carryOut(open, true);
    },
  };
}

export type TicketActions = ReturnType<typeof useTicketChange>;
