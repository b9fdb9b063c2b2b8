import { useEffect, useState } from 'react';
import { authErrorKey } from '#account/auth/authErrorMap.ts';
import { getAccountLinkingText } from '#account/social/getAccountLinkingText.ts';
import { pendingSocialSignIn } from '#account/social/pendingSocialSignIn.ts';
import { type AccountProviderState, socialAuthService } from '#account/social/socialAuthService.ts';
import type { SocialProvider } from '#account/social/socialProviders.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { maskEmailAddress } from './maskEmailAddress.ts';

const linking = { verb: 'connect', busyVerb: 'connecting' } as const;
const unlinking = { verb: 'disconnect', busyVerb: 'disconnecting' } as const;

/** Accounts elsewhere with which the person can sign in here. Nothing shows where no provider is offered. */
export function SignInProviders() {
  const { t } = useSettingsTranslation();
  const { t: tAuth, locale } = useTranslation('auth');
  const [isOffered] = useState(() => socialAuthService.getAvailableProviders().length > 0);
  const [busy, setBusy] = useState<SocialProvider | null>(null);
  const providers = useLoaded(isOffered ? 'providers' : undefined, async () => {
    const states = await socialAuthService.getAccountProviderStates();
    return states.ok ? { ok: true, data: states.data.filter(({ available, linked }) => available || linked) } : states;
  });
  const { reload } = providers;
  // The person comes back from the provider's page in the browser.
  useEffect(() => {
    window.addEventListener('focus', reload);
    return () => window.removeEventListener('focus', reload);
  }, [reload]);
  // The window may have the focus before the link arrives that connects the account.
  useReloadAfter(useStoreValue(pendingSocialSignIn), reload);

  async function change({ provider, linked, label }: AccountProviderState) {
    setBusy(provider);
    const result = await (linked
      ? socialAuthService.unlinkProvider(provider)
      : socialAuthService.beginProviderLink(provider));
    setBusy(null);
    // Also after a refusal: only the answer may have got lost.
    reload();
    if (!result.ok) {
      const { code } = result.error;
      const why = linked ? tAuth(authErrorKey(code)) : getAccountLinkingText(locale, code);
      return void pushToast(why, 'error');
    }
    if (result.data.isConnected) {
      return void pushToast(tAuth('link.connected', { provider: label }), 'success');
    }
    pushToast(getAccountLinkingText(locale, linked ? 'disconnected' : 'connecting'), linked ? 'success' : 'info');
  }

  if (!isOffered || (providers.state === 'there' && !providers.data.length)) return null;
  return (
    <section
      id="settings-account-providers"
      className="settings-account-providers"
      aria-busy={providers.state === 'waiting'}
    >
      <h3>{t('account.providers')}</h3>
      <p>{t('account.providersHelp')}</p>
      <WhenLoaded loaded={providers} topic="error" skeleton={<Skeleton shape="line" />}>
        {all =>
          all.map(state => {
            const { provider, linked, address, available, label } = state;
            const isBusy = busy === provider;
            const { verb, busyVerb } = linked ? unlinking : linking;
            const doing = t(`provider.${isBusy ? busyVerb : verb}`);
            return (
              <SettingRow
                key={provider}
                icon={provider === 'epic' ? 'gameController' : provider}
                label={address ? `${label} · ${maskEmailAddress(address)}` : label}
                hint={
                  available
                    ? t(linked ? 'provider.connectedHelp' : 'provider.notConnectedHelp')
                    : getAccountLinkingText(locale, 'unavailable')
                }
                control={
                  <Button busy={isBusy} aria-label={`${doing} · ${label}`} onClick={() => void change(state)}>
                    {doing}
                  </Button>
                }
              />
            );
          })
        }
      </WhenLoaded>
    </section>
  );
}
