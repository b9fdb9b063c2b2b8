import { useEffect } from 'react';
import { PhoneVerificationRecommendation } from '#account/phone/PhoneVerificationRecommendation.tsx';
import { currentAccount } from '#account/session/currentAccount.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { PublicHandleSettingsCard } from '#people/handles/PublicHandleSettingsCard.tsx';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { ProfileVerificationRow } from '#people/verification/ProfileVerificationRow.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { accountCenterLinks, isSafeAccountLink } from '#shell/links/accountCenterLinks.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { AccountSummaryPanel } from './AccountSummaryPanel.tsx';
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
  useLookRegularly(currentAccount.refresh, pause);
}

/** Who the person is here, how they sign in, and where they are signed in. */
export function AccountPage() {
  const { t } = useSettingsTranslation();
  const user = useStoreValue(currentAccount, account => (account.status === 'signedIn' ? account.session.user : null));
  const shell = useShell();
  const profile = useStoreValue(shell.use(ownProfileStore));
  useAccountAsItIs();
  if (!user) return null;

  async function openAccountLink(address: string) {
    if (!isSafeAccountLink(address)) return void pushToast(t('toast.unsafeAccountLink'), 'error');
    await openOutside(address);
  }

  return (
    <>
      <AccountSummaryPanel user={user} />
      <PublicHandleSettingsCard displayName={profile?.displayName ?? ''} />
      <ProfileVerificationRow />
      <PhoneVerificationRecommendation />
      <SignInProviders />
      <OpenSessionsPanel />
      <RecentActivity />
      <section>
        <h3 className="settings-account-center">
          {t('account.centerTitle')}
          <Button icon="externalLink" onClick={() => void openAccountLink(accountCenterLinks.manageAccount)}>
            {t('account.openCenter')}
          </Button>
        </h3>
        <p>{t('account.centerHelp')}</p>
        <div className="settings-account-links">
          {centerLinks.map(([key, address]) => (
            <Button key={key} kind="quiet" onClick={() => void openAccountLink(address)}>
              {t(key)}
            </Button>
          ))}
        </div>
      </section>
    </>
  );
}
