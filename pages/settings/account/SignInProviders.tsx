import { useCallback, useEffect, useState } from 'react';
import { authErrorKey } from '#account/auth/authErrorMap.ts';
import { getAccountLinkingText } from '#account/social/getAccountLinkingText.ts';
import { type AccountProviderState, socialAuthService } from '#account/social/socialAuthService.ts';
import type { SocialProvider } from '#account/social/socialProviders.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';

/** Accounts elsewhere with which the person can sign in here. Nothing shows where no provider is offered. */
export function SignInProviders() {
  const { t } = useSettingsTranslation();
  const { t: tAuth, locale } = useTranslation('auth');
  const [providers, setProviders] = useState<readonly AccountProviderState[] | null>(() =>
    socialAuthService.getAvailableProviders().length ? null : [],
  );
  const [busy, setBusy] = useState<SocialProvider | null>(null);

  const load = useCallback(
    async (isAsked = true) => {
      const result = await socialAuthService.getAccountProviderStates();
      if (result.ok) return setProviders(result.data.filter(({ available, linked }) => available || linked));
      setProviders(before => before ?? []);
      if (isAsked) pushToast(tAuth(authErrorKey(result.code)), 'error');
    },
    [tAuth],
  );

  useEffect(() => {
    void load();
    // The person comes back from the provider's page in the browser.
    const reload = () => void load(false);
    window.addEventListener('focus', reload);
    return () => window.removeEventListener('focus', reload);
  }, [load]);

  async function change({ provider, linked }: AccountProviderState) {
    setBusy(provider);
    const result = await (linked
      ? socialAuthService.unlinkProvider(provider)
      : socialAuthService.beginProviderLink(provider));
    setBusy(null);
    if (!result.ok) {
      const why = linked ? tAuth(authErrorKey(result.code)) : getAccountLinkingText(locale, result.code);
      return void pushToast(why, 'error');
    }
    pushToast(getAccountLinkingText(locale, linked ? 'disconnected' : 'connecting'), linked ? 'success' : 'info');
    await load();
  }

  if (providers?.length === 0) return null;
  return (
    <section id="settings-account-providers" className="settings-account-providers" aria-busy={!providers}>
      <h3>{t('account.providers')}</h3>
      <p>{t('account.providersHelp')}</p>
      {!providers && <Skeleton shape="line" />}
      {providers?.map(state => {
        const { provider, linked, label } = state;
        const isBusy = busy === provider;
        const verb = linked ? (isBusy ? 'disconnecting' : 'disconnect') : isBusy ? 'connecting' : 'connect';
        return (
          <SettingRow
            key={provider}
            label={label}
            hint={t(linked ? 'provider.connectedHelp' : 'provider.notConnectedHelp')}
            control={
              <Button busy={isBusy} onClick={() => void change(state)}>
                {t(`provider.${verb}`)}
              </Button>
            }
          />
        );
      })}
    </section>
  );
}
