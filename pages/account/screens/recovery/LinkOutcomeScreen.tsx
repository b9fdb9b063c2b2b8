import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import { BackToSignIn } from '../BackToSignIn.tsx';

interface LinkOutcomeScreenProps {
  title: string;
  /** Said when the link no longer works. */
  deadText: string;
  /** Null while the link is being checked. */
  errorCode: string | null;
  /** What helps. */
  action?: { label: string; onSelect: () => void };
  onBack: () => void;
}

/** Says that a link from a mail is being checked, and then why it doesn't work. */
export function LinkOutcomeScreen({ title, deadText, errorCode, action, onBack }: LinkOutcomeScreenProps) {
  const { t } = useTranslation('auth');
  const isDead = errorCode === 'AUTH_SESSION_EXPIRED' || errorCode === 'AUTH_INVALID_INPUT';
  const text = isDead ? deadText : t(errorCode ? authErrorKey(errorCode) : 'link.checking');
  return (
    <AuthFrame key={errorCode} label={title}>
      <AuthCard
        icon="mail"
        tone={errorCode ? 'warning' : 'accent'}
        title={title}
        subtitle={<span role={errorCode ? 'alert' : 'status'}>{text}</span>}
      >
        {errorCode && action && (
          <Button kind="primary" size="l" onClick={action.onSelect}>
            {action.label}
          </Button>
        )}
        <BackToSignIn onBack={onBack} />
      </AuthCard>
    </AuthFrame>
  );
}
