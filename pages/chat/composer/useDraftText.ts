import { useEffect, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type DraftPlace, messageDraftService } from './messageDraftService.ts';

interface DraftText {
  readonly text: string;
  /** Keeps every change at once, so that no text is ever lost. */
  write(text: string): void;
  /** Once it is sent. Answers false when somebody has written on meanwhile: what is new stays. */
  clear(sent: string): boolean;
}

/** What somebody is writing in one place. Another place needs another component: give it a `key`. */
export function useDraftText(scope: DraftPlace, initialText = ''): DraftText {
  const drafts = useShell().use(messageDraftService);
  const [text, setText] = useState(() => drafts.getDraft(scope)?.text ?? initialText);
  const [place] = useState(scope);
  useEffect(() => drafts.followElsewhere(place, setText), [drafts, place]);
  return {
    text,
    write(next) {
      setText(next);
      drafts.saveDraft(scope, next);
    },
    clear(sent) {
      const draft = drafts.getDraft(scope)?.text ?? sent;
      const rest = draft.startsWith(sent) ? draft.slice(sent.length).trimStart() : draft;
      setText(rest);
      if (rest) drafts.saveDraft(scope, rest);
      else drafts.clearDraft(scope);
      return !rest;
    },
  };
}
