import { useState } from 'react';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { findSignOutQuestion, signOutForGood } from './signOutForGood.ts';

/** For screens before the workspace. The question has to be drawn somewhere: it shows when something would be lost. */
export function useSignOut() {
  const [question, setQuestion] = useState<ReturnType<typeof findSignOutQuestion>>();
  return {
    signOut() {
      const open = findSignOutQuestion();
      setQuestion(open);
      if (!open) void signOutForGood();
    },
    question: question && (
      <ConfirmDialog
        open
        {...question}
        onConfirm={() => void signOutForGood()}
        onClose={() => setQuestion(undefined)}
      />
    ),
  };
}
