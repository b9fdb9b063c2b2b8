import { useEffect } from 'react';
import { PhoneVerificationRecommendation } from '#account/phone/PhoneVerificationRecommendation.tsx';
import { currentAccount } from '#account/session/currentAccount.ts';
import { useWorkspaceSignOut } from '#account/session/useWorkspaceSignOut.ts';
import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { PublicHandleSettingsCard } from '#people/handles/PublicHandleSettingsCard.tsx';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { ProfileVerificationRow } from '#people/verification/ProfileVerificationRow.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterLinks, isSafeAccountLink } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { maskEmailAddress } from './maskEmailAddress.ts';
import { RecentActivity } from './RecentActivity.tsx';
import { SignInProviders } from './SignInProviders.tsx';
import { OpenSessionsPanel } from './sessions/OpenSessionsPanel.tsx';
import './AccountPage.css';

/** A copy of one's data and the end of the account are asked for here. */
const centerLinks = [
  ['account.emailPassword', accountCenterLinks.email],
  ['account.security', accountCenterLinks.security],
  ['account.deactivate', accountCenterLinks.deactivate],
] as const;

/** In milliseconds. */
const pause = 30_000;

/** Addresses are changed and confirmed on the account site. Nobody is told when that can't be read. */
function useAccountAsItIs() {
  const isFocused = useShellValue(
    shell => shell.attention,
    ({ isWindowFocused }) => isWindowFocused,
  );
  useEffect(() => {
    if (isFocused) void currentAccount.refresh();
  }, [isFocused]);
  useEffect(() => lookRegularly(currentAccount.refresh, pause), []);
}

/** Who the person is here, how they sign in, and where they are signed in. */
export function AccountPage() {
  const { t, locale } = useSettingsTranslation();
  const user = useStoreValue(currentAccount, account => (account.status === 'signedIn' ? account.session.user : null));
  const shell = useShell();
  const profile = useStoreValue(shell.use(ownProfileStore));
  const { signOut } = useWorkspaceSignOut();
  useAccountAsItIs();
  if (!user) return null;
  const name = profile?.displayName || user.displayName || user.email || '—';

  async function openCenter(address: string) {
    if (!isSafeAccountLink(address)) return void pushToast(t('toast.unsafeAccountLink'), 'error');
    await openOutside(address);
  }

  const since = user.createdAt && new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'long' });
  return (
    <>
      <section id="settings-account-summary" className="settings-account-person">
        <MemberAvatar
          userId={user.id}
          displayName={name}
          avatarUrl={profile?.avatarUrl}
          size={56}
          imageAlt=""
          priority="eager"
        />
        <div>
          <b>{name}</b>
          {profile?.username && <small>@{profile.username}</small>}
          <small>{maskEmailAddress(user.email)}</small>
          <small data-confirmed={user.emailVerifiedAt !== null}>
            <Icon name={user.emailVerifiedAt ? 'verified' : 'warning'} size="sm" filled />
            {t(user.emailVerifiedAt ? 'account.emailVerified' : 'account.emailPending')}
          </small>
          {since && <small>{t('account.memberSince', { date: since.format(new Date(user.createdAt!)) })}</small>}
        </div>
        <Button onClick={() => shell.overlays.openSettings('Profile')}>{t('account.editProfile')}</Button>
        <Button icon="logout" onClick={signOut}>
          {t('account.logout')}
        </Button>
      </section>
      <PublicHandleSettingsCard displayName={profile?.displayName ?? ''} />
      <ProfileVerificationRow />
      <PhoneVerificationRecommendation />
      <SignInProviders />
      <OpenSessionsPanel />
      <RecentActivity />
      <section>
        <h3 className="settings-account-center">
          {t('account.centerTitle')}
          <Button icon="externalLink" onClick={() => void openCenter(accountCenterLinks.manageAccount)}>
            {t('account.openCenter')}
          </Button>
        </h3>
        <p>{t('account.centerHelp')}</p>
        <div className="settings-account-links">
          {centerLinks.map(([key, address]) => (
            <Button key={key} kind="quiet" onClick={() => void openCenter(address)}>
              {t(key)}
            </Button>
          ))}
        </div>
      </section>
    </>
  );
}
