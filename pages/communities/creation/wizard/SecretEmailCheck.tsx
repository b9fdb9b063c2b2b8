/*
 * Reads whether the account may found a secret community, shows the outcome, and reports it to the
 * wizard as a plain yes or no. A check runs on mounting, on the refresh button, and whenever the
 * window gets the focus back while the account isn't eligible. When a check finds the e-mail
 * address unconfirmed, it also asks for the first confirmation mail. Checks may overlap, so a
 * counter makes sure that only the latest one is heard.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { authService } from '#account/auth/authService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { accountCenterLinks } from '#shell/links/accountCenterLinks.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import {
  isForAccountCenter,
  readSecretCommunityStanding,
  type SecretCommunityStanding,
} from '../secretCommunityStanding.ts';

interface SecretEmailCheckProps {
  /**
   * Called with false at the start of each check and with true only after an eligible answer, so
   * the wizard can't go on with an outdated yes.
   */
  onChange(isEligible: boolean): void;
}

/** Tells whether the account may found a secret community, and helps to confirm its e-mail address. */
export function SecretEmailCheck({ onChange }: SecretEmailCheckProps) {
  const { t } = useTranslation('common');
  const [standing, setStanding] = useState<SecretCommunityStanding | 'checking'>('checking');
  // Undefined until a mail has been asked for. That is what keeps further checks, such as those on
  // focus, from sending another mail by themselves.
  const [mail, setMail] = useState<'sending' | 'requestAccepted' | 'rateLimited' | 'unavailable'>();
  // The number of the latest check. It is a ref because a check that is still waiting must see the
  // current number, not that of its own render.
  const latest = useRef(0);

  async function check() {
    latest.current += 1;
    const mine = latest.current;
    setStanding('checking');
    onChange(false);
    const found = await readSecretCommunityStanding();
    // If check 1 is still waiting when check 2 begins, latest is 2 and the answer to check 1 is
    // dropped, even if it comes last.
    if (mine !== latest.current) return;
    setStanding(found);
    onChange(found === 'eligible');
    // Whoever chooses a secret community wants the mail; later ones they ask for themselves.
    if (found === 'EMAIL_VERIFICATION_REQUIRED' && !mail) void askForMail();
  }
  async function askForMail() {
    setMail('sending');
    const answer = await authService.requestEmailVerification();
    if (answer.ok) setMail('requestAccepted');
    else setMail(answer.error.code === 'AUTH_RATE_LIMITED' ? 'rateLimited' : 'unavailable');
  }
  // As effect events these two see the current standing, mail and onChange, though the effect
  // below runs with an empty dependency list.
  const begin = useEffectEvent(check);
  // Back from their mail, people want to go on.
  const lookAgain = useEffectEvent(() => {
    if (standing !== 'eligible') void check();
  });
  useEffect(() => {
    void begin();
    window.addEventListener('focus', lookAgain);
    return () => {
      // Moves the number on, so that a check still under way neither sets state nor calls onChange
      // after unmounting.
      latest.current += 1;
      window.removeEventListener('focus', lookAgain);
    };
  }, []);

  const isWaiting = standing === 'EMAIL_VERIFICATION_REQUIRED';
  return (
    <section className="communities-wizard-secret" data-eligible={standing === 'eligible'}>
      <Icon name={standing === 'eligible' ? 'checkCircle' : 'lock'} size={20} filled />
      <div>
        <strong role="status">
          {standing === 'eligible' ? t('secretEmail.confirmed') : t(`secretEmail.${isWaiting ? 'pending' : standing}`)}
        </strong>
        {isWaiting && <p>{t('secretEmail.instructions')}</p>}
        {isWaiting && mail && mail !== 'sending' && <p role="status">{t(`secretEmail.${mail}`)}</p>}
        {standing !== 'eligible' && standing !== 'checking' && (
          <p>
            <Button size="s" onClick={() => void check()}>
              {t('secretEmail.refresh')}
            </Button>
            {isWaiting && (
              <Button size="s" kind="quiet" busy={mail === 'sending'} onClick={() => void askForMail()}>
                {t('secretEmail.resend')}
              </Button>
            )}
            {isForAccountCenter(standing) && (
              <Button
                size="s"
                kind="quiet"
                onClick={() => void externalLinkService.openExternalUrl(accountCenterLinks.manageAccount)}
              >
                {t('secretEmail.openAccount')}
              </Button>
            )}
          </p>
        )}
      </div>
    </section>
  );
}
