import { useState } from 'react';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import type { AuthErrorCode } from '../../auth/authResult.ts';
import { accountScreens } from '../accountScreens.ts';
import type { EmailConfirmation } from '../register/EmailConfirmationPanel.tsx';
import { LinkedElsewhereFrame, SessionEndedFrame, SignInPausedFrame } from './OutcomeFrames.tsx';
import { SignInForm } from './SignInForm.tsx';
import type { SignInDraft } from './signInDraft.ts';

export interface LoginScreenProps {
  draft: SignInDraft;
  onChange: (changes: Partial<SignInDraft>) => void;
  loading: boolean;
  /** How the last attempt ended. Some codes have a frame of their own. */
  errorCode: AuthErrorCode | null;
  notice: string | null;
  emailConfirmation: EmailConfirmation | null;
  onSubmit: () => void;
  onCreateAccount: () => void;
  onForgotPassword: () => void;
  /** The person believes that the network is back. */
  onRetry: () => void;
}

export function LoginScreen(props: LoginScreenProps) {
  const { draft, onChange, errorCode, onForgotPassword } = props;
  const [isLinkedElsewhere, setLinkedElsewhere] = useState(false);
  // Whoever has left such a frame once gets the same news as a line of the form.
  const [areDismissed, setDismissed] = useState(false);
  const [isSupportOpen, setSupportOpen] = useState(false);
  const openSupport = () => setSupportOpen(true);
  const showForm = () => {
    setLinkedElsewhere(false);
    setDismissed(true);
  };

  function chooseFrame() {
    const news = areDismissed ? null : errorCode;
    if (isLinkedElsewhere || news === 'AUTH_IDENTITY_ALREADY_LINKED') return <LinkedElsewhereFrame onDone={showForm} />;
    if (news === 'AUTH_RATE_LIMITED') {
      return <SignInPausedFrame onForgotPassword={onForgotPassword} onSupport={openSupport} onDone={showForm} />;
    }
    if (news === 'AUTH_SESSION_EXPIRED') {
      const switchAccount = () => {
        onChange({ identifier: '' });
        showForm();
      };
      return <SessionEndedFrame identifier={draft.identifier} onDone={showForm} onOtherAccount={switchAccount} />;
    }
    return <SignInForm {...props} onLinkedElsewhere={() => setLinkedElsewhere(true)} onSupport={openSupport} />;
  }

  return (
    <>
      {chooseFrame()}
      {isSupportOpen && <Lazy load={accountScreens.support} props={{ onClose: () => setSupportOpen(false) }} />}
    </>
  );
}
