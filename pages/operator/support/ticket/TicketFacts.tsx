import { useFresh } from '#business/contract/useFresh.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { hasFailed } from '#shell/notices/WhenFailed.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { StaffName } from '../../core/StaffName.tsx';
import { rootSupportService } from '../rootSupportService.ts';
import { supportDeskText } from '../supportDeskText.ts';
import type { SupportConversation } from '../supportRecords.ts';
import type { TicketActions } from './useRootSupportTicketController.ts';

/** Who asked, who answers, and since when. */
export function TicketFacts({ conversation, actions }: { conversation: SupportConversation; actions: TicketActions }) {
  const { t } = supportDeskText.useTexts();
  const { userId } = useShell();
  const { ticket, revision, actions: allowed } = conversation;
  const { requesterId, assigneeId, createdAt } = ticket;
  const deadline = useFresh(ticket.id, () => rootSupportService.readDeadline(ticket.id));
  const dueAt = deadline.state === 'there' ? deadline.data.data : null;
  // Somebody may be waiting by then, also while nobody can say by when.
  const due = dueAt ? dateTimeService.formatCompactDateTime(dueAt) : hasFailed(deadline) && '—';
  const isOwn = assigneeId === userId;
  const assign = (to: string | null) => actions.act(revision, { operation: 'assignment', assigneeId: to });
  const assignee = (
    <>
      {assigneeId ? <StaffName userId={assigneeId} /> : !allowed.assign && t('unassigned')}
      {allowed.assign && assigneeId && !isOwn && (
        <IconButton
          size="s"
          icon="close"
          label={t('unassign')}
          disabled={actions.isBlocked}
          onClick={() => assign(null)}
        />
      )}
      {allowed.assign && (
        // One button for both, so that it keeps the focus.
        <Button
          size="s"
          kind={isOwn ? 'quiet' : 'soft'}
          disabled={actions.isBlocked && !actions.isSending}
          onClick={() => assign(isOwn ? null : userId)}
        >
          {t(isOwn ? 'unassign' : 'assignToMe')}
        </Button>
      )}
    </>
  );
  return (
    <KeyValue
      rows={[
        { label: t('number'), value: ticket.reference },
        ...(requesterId ? [{ label: t('requester'), value: <StaffName userId={requesterId} /> }] : []),
        { label: t('assignee'), value: assignee },
        { label: t('created'), value: dateTimeService.formatCompactDateTime(createdAt) },
        ...(due ? [{ label: t('due'), value: due }] : []),
      ]}
    />
  );
}
