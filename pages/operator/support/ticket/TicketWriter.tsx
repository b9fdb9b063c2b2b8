import { useState } from 'react';
import { countCharacters } from '#core/values/countCharacters.ts';
import { writeUsed } from '#i18n/languages/writeNumber.ts';
import { Segmented } from '#ui/choices/Segmented.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Select } from '#ui/fields/Select.tsx';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { supportDeskText } from '../supportDeskText.ts';
import { type SupportConversation, settableStatuses } from '../supportRecords.ts';
import type { TicketActions } from './useRootSupportTicketController.ts';

const longest = 5_000;

/** Where operators write: an answer, which somebody reads again before it is sent, or a note for each other. */
export function TicketWriter({ conversation, actions }: { conversation: SupportConversation; actions: TicketActions }) {
  const { t, locale } = supportDeskText.useTexts();
  const { ticket, revision, actions: allowed } = conversation;
  const { work, isBlocked, isSending, change, act } = actions;
  const kinds = [
    ...(allowed.replyDraft ? [{ value: 'reply', label: t('draft') } as const] : []),
    ...(allowed.internalNote ? [{ value: 'note', label: t('note') } as const] : []),
  ];
  const [chosen, setKind] = useState<'reply' | 'note'>(work.note && !work.reply ? 'note' : 'reply');
  const kind = kinds.some(({ value }) => value === chosen) ? chosen : kinds[0]?.value;
  const [isLinking, setLinking] = useState(work.caseId !== '');
  const text = kind === 'note' ? work.note : work.reply;
  const length = countCharacters(text);
  const operation = kind === 'note' ? 'internal_note' : 'reply_draft';
  if (!kind && !allowed.changeStatus && !allowed.assign) return null;
  return (
    <footer className="operator-ticket-writer">
      <div>
        {kinds.length > 1 && kind && (
          <Segmented fill label={t('title')} options={kinds} value={kind} onChange={setKind} />
        )}
        <IconButton
          icon="link"
          label={t('caseId')}
          pressed={isLinking}
          disabled={work.caseId !== ''}
          onClick={() => setLinking(!isLinking)}
        />
      </div>
      {kind && (
        <TextArea
          rows={4}
          maxLength={2 * longest}
          aria-label={t(kind === 'note' ? 'note' : 'draft')}
          placeholder={t(kind === 'note' ? 'noteHint' : 'draftHint')}
          value={text}
          onChange={value => change(kind === 'note' ? { note: value } : { reply: value })}
        />
      )}
      {kind && <small data-tone={length > longest ? 'danger' : undefined}>{writeUsed(length, longest, locale)}</small>}
      {isLinking && (
        <TextInput
          aria-label={t('caseId')}
          placeholder={t('caseId')}
          maxLength={80}
          value={work.caseId}
          onChange={caseId => change({ caseId })}
        />
      )}
      <div>
        {allowed.changeStatus && (
          <Select
            aria-label={t('newStatus')}
            options={settableStatuses.map(value => ({ value, label: t(`status.${value}`) }))}
            value={settableStatuses.find(status => status === ticket.status) ?? null}
            disabled={isBlocked}
            onChange={status => status !== ticket.status && void act(revision, { operation: 'status', status })}
          />
        )}
        {kind && (
          <Button
            kind="primary"
            busy={isSending}
            disabled={(isBlocked && !isSending) || text.trim() === '' || length > longest}
            onClick={() => act(revision, { operation, body: text })}
          >
            {t(kind === 'note' ? 'saveNote' : 'saveDraft')}
          </Button>
        )}
      </div>
    </footer>
  );
}
