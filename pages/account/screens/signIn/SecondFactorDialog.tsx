import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { authService, type SecondFactorChallenge } from '../../auth/authService.ts';
import { AuthenticatorCodeField } from '../fields/AuthenticatorCodeField.tsx';
import { useAttempt } from '../useAttempt.ts';

interface SecondFactorDialogProps extends DialogProps {
  challenge: SecondFactorChallenge;
  onConfirmed: () => void;
}

/** Takes the code of somebody who is signed in already. */
export function SecondFactorDialog({ challenge, onConfirmed, onClose }: SecondFactorDialogProps) {
  const { t } = useTranslation('auth');
  const [code, setCode] = useState('');
  const { run, errorCode } = useAttempt();
  return (
    <FormDialog
      size="s"
      title={t('login.mfa.title')}
      description={t('login.mfa.note')}
      verb={t('login.mfa.verify')}
      busyVerb={t('login.mfa.verifying')}
      isComplete={code.length === 6}
      onSubmit={async () => {
        const answer = await run(() => authService.verifyMfaChallenge(challenge.factorId, code));
        return answer.ok ? answer : undefined;
      }}
      onDone={() => {
        onConfirmed();
        onClose();
      }}
      onClose={onClose}
    >
      <AuthenticatorCodeField value={code} onChange={setCode} errorCode={errorCode} />
    </FormDialog>
  );
}
