import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { beginAtEnd } from '#ui/fields/beginAtEnd.ts';
import { TextArea } from '#ui/fields/TextArea.tsx';
import { findWritten, useMeantEscape } from '#ui/layers/useMeantEscape.ts';
import { podcastText } from '../parts/podcastText.ts';
import { longestComment } from '../podcastService.ts';

interface CommentEditProps {
  /** Where the writer begins. */
  text: string;
  onSave(text: string): Promise<unknown>;
  onCancel(): void;
}

export function CommentEdit({ text, onSave, onCancel }: CommentEditProps) {
  const { t } = podcastText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const [draft, setDraft] = useState(text);
  const isMeant = useMeantEscape();
  return (
    <div className="audio-comment-edit">
      <TextArea
        ref={beginAtEnd}
        aria-label={t('comments.edit')}
        maxLength={longestComment}
        value={draft}
        onChange={setDraft}
        onKeyDown={event => {
          if (event.key !== 'Escape' || event.nativeEvent.isComposing) return;
          event.preventDefault();
          if (!event.repeat && isMeant(findWritten(text, draft))) onCancel();
        }}
      />
      <footer>
        <Button size="s" kind="quiet" onClick={onCancel}>
          {tCommon('action.cancel')}
        </Button>
        <Button size="s" kind="soft" disabled={!draft.trim()} onClick={() => onSave(draft)}>
          {tCommon('action.save')}
        </Button>
      </footer>
    </div>
  );
}
