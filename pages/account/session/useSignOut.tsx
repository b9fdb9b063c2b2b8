import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ConfirmDialog } from '#ui/layers/ConfirmDialog.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { authErrorKey } from '../auth/authErrorMap.ts';
import { findSignOutQuestion, signOutForGood } from './signOutForGood.ts';

/** For screens before the workspace. The question has to be drawn somewhere: it shows when something would be lost. */
export function useSignOut() {
  const { t } = useTranslation('auth');
  const [question, setQuestion] = useState<ReturnType<typeof findSignOutQuestion>>();

  async function leave() {
    const result = await signOutForGood();
    if (!result.ok) pushToast(t(authErrorKey(result.error.code)), 'error');
  }
  return {
    signOut() {
      const open = findSignOutQuestion();
      setQuestion(open);
      if (!open) void leave();
    },
    question: question && (
      <ConfirmDialog open {...question} onConfirm={() => void leave()} onClose={() => setQuestion(undefined)} />
    ),
  };
}
