import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';

/** The provider's account belongs to somebody else here, or to the same person's other account. */
export function LinkedElsewhereFrame({ onDone }: { onDone: () => void }) {
  const { t } = useTranslation('auth');
  return (
    <AuthFrame name="linkedElsewhere" label={t('linkedElsewhere.title')}>
      <AuthCard icon="link" title={t('linkedElsewhere.title')} subtitle={t('linkedElsewhere.body')}>
        <Button kind="primary" size="l" onClick={onDone}>
          {t('login.submit')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}

interface SignInPausedFrameProps {
  onForgotPassword: () => void;
  onSupport: () => void;
  onDone: () => void;
}

export function SignInPausedFrame({ onForgotPassword, onSupport, onDone }: SignInPausedFrameProps) {
  const { t } = useTranslation('auth');
  return (
    <AuthFrame name="tooManyTries" label={t('tooManyTries.title')}>
      <AuthCard
        icon="clock"
        tone="warning"
        title={t('tooManyTries.title')}
        subtitle={t('tooManyTries.body')}
        aria-live="polite"
      >
        <Button kind="primary" size="l" onClick={onForgotPassword}>
          {t('login.forgotPassword')}
        </Button>
        <Button size="l" onClick={onDone}>
          {t('recovery.back')}
        </Button>
        <Button kind="quiet" onClick={onSupport}>
          {t('login.legal.support')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}

interface SessionEndedFrameProps {
  identifier: string;
  onDone: () => void;
  onOtherAccount: () => void;
}

export function SessionEndedFrame({ identifier, onDone, onOtherAccount }: SessionEndedFrameProps) {
  const { t } = useTranslation('auth');
  return (
    <AuthFrame name="sessionEnded" label={t('sessionEnded.title')}>
      <AuthCard icon="lock" title={t('sessionEnded.title')} subtitle={t('sessionEnded.body')}>
        {identifier && (
          <Field label={t('field.identifier')}>
            <TextInput size="l" value={identifier} onChange={() => {}} readOnly autoComplete="username" />
          </Field>
        )}
        <Button kind="primary" size="l" onClick={onDone} data-first-focus>
          {t('action.continue')}
        </Button>
        <Button kind="quiet" onClick={onOtherAccount}>
          {t('sessionEnded.otherAccount')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}
