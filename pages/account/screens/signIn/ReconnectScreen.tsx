import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { BackToSignIn } from '../BackToSignIn.tsx';

interface ReconnectScreenProps {
  onRetry: () => void;
  onBack: () => void;
}

/** For people who are signed in but whose session can't be checked at the moment: a password wouldn't help them. */
export function ReconnectScreen({ onRetry, onBack }: ReconnectScreenProps) {
  const { t } = useTranslation('auth');
  return (
    <AuthFrame name="offline" label={t('approved.offline')}>
      <AuthCard
        icon="wifiOff"
        tone="warning"
        title={t('approved.offline')}
        subtitle={<span role="status">{t('reconnect.body')}</span>}
      >
        <Button kind="primary" size="l" onClick={onRetry}>
          {t('approved.retry')}
        </Button>
        <BackToSignIn onBack={onBack} />
      </AuthCard>
    </AuthFrame>
  );
}
