import { useState } from 'react';
import { type DraftScope, messageDraftService } from '../messages/messageDraftService.ts';

interface DraftText {
  readonly text: string;
  /** Keeps every change at once, so that no text is ever lost. */
  write(text: string): void;
  /** Once it is sent. Answers false when somebody has written on meanwhile: they keep what they have. */
  clear(sent: string): boolean;
}

/** What somebody is writing in one place. Another place needs another component: give it a `key`. */
export function useDraftText(scope: DraftScope, initialText = ''): DraftText {
  const [text, setText] = useState(() => messageDraftService.getDraft(scope)?.text ?? initialText);
  return {
    text,
    write(next) {
      setText(next);
      messageDraftService.saveDraft(scope, next);
    },
    clear(sent) {
      const draft = messageDraftService.getDraft(scope)?.text;
      if (draft !== undefined && draft !== sent) return false;
      setText('');
      messageDraftService.clearDraft(scope);
      return true;
    },
  };
}
