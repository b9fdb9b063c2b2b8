import { useState } from 'react';
import { useFailure } from '#core/loading/useFailure.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { confirmSignInHandoff, type HandoffIdentity, previewSignInHandoff } from '../../handoff/signInHandoff.ts';

interface SignInHandoffScreenProps {
  nonce: string;
  onComplete: () => void;
  onCancel: () => void;
}

/** A sign-in that began on the account site goes on here, if it's that person who sits at the window. */
export function SignInHandoffScreen({ nonce, onComplete, onCancel }: SignInHandoffScreenProps) {
  const { t } = useTranslation('auth');
  const common = useTranslation('common').t;
  const preview = useLoaded(nonce, () => previewSignInHandoff(nonce));
  const [refusal, setRefusal] = useState<string>();
  const [isConfirming, setConfirming] = useState(false);
  const unread = useFailure(preview);
  const code = refusal ?? unread?.code;
  const identity = preview.state === 'there' && !refusal ? preview.data : undefined;

  async function confirm(shown: HandoffIdentity) {
    setConfirming(true);
    const confirmed = await confirmSignInHandoff(nonce, shown);
    if (confirmed.ok) return onComplete();
    setConfirming(false);
    setRefusal(confirmed.error.code);
  }

  return (
    <AuthFrame label={t('handoff.title')}>
      <AuthCard icon="userCircle" title={t('handoff.title')} subtitle={t('handoff.instruction')}>
        {code ? (
          <Notice tone="danger" icon="warning">
            {t(isMessageKey('auth', code) ? code : 'handoff.error.unavailable')}
          </Notice>
        ) : (
          <p className="shell-auth-card-foot" role="status">
            {identity ? (
              <>
                <span>{t('handoff.identity')}</span>
                <strong>{identity.maskedEmail}</strong>
                {identity.displayName}
              </>
            ) : (
              t('handoff.checking')
            )}
          </p>
        )}
        <Button
          kind="primary"
          size="l"
          busy={isConfirming}
          disabled={!identity}
          onClick={() => identity && confirm(identity)}
        >
          {isConfirming ? t('handoff.continuing') : t('handoff.continue')}
        </Button>
        <Button kind="quiet" disabled={isConfirming} onClick={onCancel}>
          {common('action.cancel')}
        </Button>
      </AuthCard>
    </AuthFrame>
  );
}
