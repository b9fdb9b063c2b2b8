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
    <AuthFrame name="linkedElsewhere" label={t('approved.linkTitle')}>
      <AuthCard icon="link" title={t('approved.linkTitle')} subtitle={t('approved.linkBody')}>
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
    <AuthFrame name="tooManyTries" label={t('approved.rateTitle')}>
      <AuthCard
        icon="clock"
        tone="warning"
        title={t('approved.rateTitle')}
        subtitle={t('approved.rateBody')}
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
    <AuthFrame name="sessionEnded" label={t('approved.expiredTitle')}>
      <AuthCard icon="lock" title={t('approved.expiredTitle')} subtitle={t('approved.expiredBody')}>
        {identifier && (
          <Field label={t('field.identifier')}>
            <TextInput size="l" value={identifier} onChange={() => {}} readOnly autoComplete="username" />
          </Field>
        )}
        <Button kind="primary" size="l" onClick={onDone} data-first-focus>
          {t('approved.continue')}
        </Button>
        <Button kind="quiet" onClick={onOtherAccount}>
          {t('approved.otherAccount')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}
