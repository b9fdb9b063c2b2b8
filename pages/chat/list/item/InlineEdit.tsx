import { type KeyboardEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';
import { Button } from '#ui/controls/Button.tsx';
import { beginAtEnd } from '#ui/fields/beginAtEnd.ts';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import './InlineEdit.css';

interface InlineEditProps {
  message: WorkspaceMessage;
  /** Where the writer begins. */
  text: string;
  onSave: (message: WorkspaceMessage, body: string) => void;
  onCancel: () => void;
}

export function InlineEdit({ message, text, onSave, onCancel }: InlineEditProps) {
  const { t, locale } = useTranslation('messaging');
  const [draft, setDraft] = useState(text);
  function save() {
    const body = draft.trim();
    if (body && body !== message.body) onSave(message, body);
    else onCancel();
  }
  function answerKey(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Escape') onCancel();
    else if (event.key === 'Enter' && !event.shiftKey) save();
    else return;
    event.preventDefault();
  }
  return (
    <div className="chat-edit">
      <TextArea
        ref={beginAtEnd}
        rows={2}
        aria-label={t('redesign.edit')}
        value={draft}
        onChange={setDraft}
        onKeyDown={answerKey}
      />
      <footer>
        <small>{communityMessagingCopy(locale, 'editKeys')}</small>
        <Button size="s" kind="quiet" onClick={onCancel}>
          {t('action.cancel')}
        </Button>
        <Button size="s" kind="soft" onClick={save}>
          {t('action.save')}
        </Button>
      </footer>
    </div>
  );
}
