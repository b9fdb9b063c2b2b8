import { useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { Translator } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { externalLinkService } from '#shell/links/externalLinkService.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { authErrorKey } from '../../auth/authErrorMap.ts';
import { clearPendingSocialSignIn, pendingSocialSignIn } from '../../social/pendingSocialSignIn.ts';
import { socialAuthService } from '../../social/socialAuthService.ts';
import { getProviderLabel, isGatewayProvider, type SocialProvider } from '../../social/socialProviders.ts';
import './SocialSignInOptions.css';

const marks: Partial<Record<SocialProvider, IconName>> = { steam: 'steam', google: 'google', apple: 'apple' };

const describePending = (t: Translator<'auth'>, provider: SocialProvider) =>
  t('social.connecting', { provider: getProviderLabel(provider) });

interface SocialSignInOptionsProps {
  disabled: boolean;
  /** The provider's account belongs to another one here, which has a screen of its own. */
  onLinkedElsewhere: () => void;
}

/** Ways in through an account that people have elsewhere. Nothing where there is none. */
export function SocialSignInOptions({ disabled, onLinkedElsewhere }: SocialSignInOptionsProps) {
  const { t } = useTranslation('auth');
  const pending = useStoreValue(pendingSocialSignIn);
  const [providers] = useState(socialAuthService.getAvailableProviders);
  const [note, setNote] = useState<{ text: string; isError: boolean } | null>(null);
  if (!providers.length) return null;

  async function begin(provider: SocialProvider) {
    setNote(null);
    // Browsers open a window only while they handle the click.
    const prepared = bridge()?.externalLinks?.openUrl ? null : externalLinkService.prepareExternalWindow();
    const started = await (isGatewayProvider(provider)
      ? socialAuthService.beginCustomOAuth(provider, prepared)
      : socialAuthService.beginOAuth(provider, prepared));
    if (started.ok) setNote({ text: describePending(t, provider), isError: false });
    else if (started.error.code === 'AUTH_IDENTITY_ALREADY_LINKED') onLinkedElsewhere();
    else setNote({ text: t(authErrorKey(started.error.code)), isError: true });
  }

  return (
    <section className="account-social" aria-label={t('social.optionsAria')}>
      <p className="account-social-divider">{t('social.divider')}</p>
      <div>
        {providers.map(provider => {
          const mark = marks[provider];
          const isActive = pending?.provider === provider;
          const name = t('social.continueWith', { provider: getProviderLabel(provider) });
          return (
            <Button
              key={provider}
              busy={isActive}
              disabled={disabled || (pending !== null && !isActive)}
              aria-label={isActive ? describePending(t, provider) : name}
              data-tooltip={name}
              onClick={() => begin(provider)}
            >
              {mark && !isActive && <Icon name={mark} size={18} filled />}
              {getProviderLabel(provider)}
            </Button>
          );
        })}
      </div>
      {note && (
        <p role={note.isError ? 'alert' : 'status'} data-error={note.isError}>
          {note.text}
        </p>
      )}
      {pending && (
        <button
          type="button"
          className="shell-auth-link"
          onClick={() => {
            clearPendingSocialSignIn(pending.provider);
            setNote({ text: t('error.AUTH_CANCELLED'), isError: false });
          }}
        >
          {t('social.cancel')}
        </button>
      )}
    </section>
  );
}
