import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { followConfirmation } from '#account/email/followConfirmation.ts';
import { useVerificationMail } from '#account/email/useVerificationMail.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterAction } from '#shell/notices/accountCenterAction.ts';
import { RegionalAgeVerificationAction } from '#shell/notices/RegionalAgeVerificationAction.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import {
  isForAccountCenter,
  readSecretCommunityStanding,
  type SecretCommunityStanding,
  type SecretPurpose,
} from './secretCommunityStanding.ts';
import './SecretCommunityEligibilityGate.css';

interface SecretCommunityEligibilityGateProps {
  purpose: SecretPurpose;
  onEligibilityChange(isEligible: boolean): void;
}

/** Tells whether the account may found or join a secret community, and helps to confirm its address. */
export function SecretCommunityEligibilityGate({ purpose, onEligibilityChange }: SecretCommunityEligibilityGateProps) {
  const { t } = useTranslation('common');
  const { userId } = useShell();
  const [standing, setStanding] = useState<SecretCommunityStanding | 'checking'>('checking');
  const mail = useVerificationMail(userId, () => check());
  const latest = useRef(0);
  const hasAsked = useRef(false);

  async function check() {
    latest.current += 1;
    const mine = latest.current;
    setStanding('checking');
    onEligibilityChange(false);
    const found = await readSecretCommunityStanding(purpose);
    if (mine !== latest.current) return;
    setStanding(found);
    onEligibilityChange(found === 'eligible');
    // Whoever has come this far wants the mail; later ones they ask for themselves.
    if (found !== 'EMAIL_VERIFICATION_REQUIRED' || hasAsked.current) return;
    hasAsked.current = true;
    void mail.send();
  }
  const begin = useEffectEvent(check);
  const lookAgain = useEffectEvent(() => {
    if (standing !== 'eligible') void check();
  });
  useEffect(() => {
    void begin();
    const leave = followConfirmation(() => lookAgain());
    return () => {
      latest.current += 1;
      leave();
    };
  }, []);

  if (standing === 'REGIONAL_SAFETY_DENIED') return <RegionalAgeVerificationAction />;
  const isEligible = standing === 'eligible';
  const isWaiting = standing === 'EMAIL_VERIFICATION_REQUIRED';
  const account = isForAccountCenter(standing) ? accountCenterAction() : undefined;
  return (
    <section className="communities-secret-gate" data-eligible={isEligible}>
      <Icon name={isEligible ? 'checkCircle' : 'lock'} size={20} filled />
      <div>
        <strong role="status">{t(`secretEmail.${isEligible ? 'confirmed' : isWaiting ? 'pending' : standing}`)}</strong>
        {isWaiting && <p>{t('secretEmail.instructions')}</p>}
        {isWaiting && mail.state && mail.state !== 'sending' && <p role="status">{t(`secretEmail.${mail.state}`)}</p>}
        {!isEligible && standing !== 'checking' && (
          <p>
            <Button size="s" onClick={() => check()}>
              {t('secretEmail.refresh')}
            </Button>
            {isWaiting && (
              <Button
                size="s"
                kind="quiet"
                busy={mail.state === 'sending'}
                disabled={mail.hasToWait}
                onClick={() => mail.send()}
              >
                {t(mail.hasToWait ? 'secretEmail.wait' : 'secretEmail.resend')}
              </Button>
            )}
            {account && (
              <Button size="s" kind="quiet" onClick={account.onSelect}>
                {account.label}
              </Button>
            )}
          </p>
        )}
      </div>
    </section>
  );
}
