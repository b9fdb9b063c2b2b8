import { type ComponentProps, useEffect, useEffectEvent, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { revokedHere } from '#shell/device/revokedHere.ts';
import { StartupWait } from '#shell/entrance/StartupWait.tsx';
import { Lazy, preloadLater } from '#shell/kernel/Lazy.tsx';
import type { SignInLink } from '#shell/links/deepLink.ts';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { authService } from '../auth/authService.ts';
import { wantsAccount } from '../firstLaunch/firstLaunchCheck.ts';
import { useKeptInvitation } from '../invited/useKeptInvitation.ts';
import { currentAccount } from '../session/currentAccount.ts';
import { completeCallback } from '../social/completeCallback.ts';
import { getProviderLabel } from '../social/socialProviders.ts';
import { accountScreens } from './accountScreens.ts';
import { unconfirmedAddress } from './register/unconfirmedAddress.ts';
import { useRegistration } from './register/useRegistration.ts';
import { LoginScreen } from './signIn/LoginScreen.tsx';
import { ReconnectScreen } from './signIn/ReconnectScreen.tsx';
import { useSignIn } from './signIn/useSignIn.ts';

/** A link that has a screen of its own. */
type ShownLink = Exclude<SignInLink, { type: 'authCallback' }>;
type Place = 'signIn' | 'register' | 'forgotPassword' | ShownLink;

/** Everything that people see before they are signed in. What they typed outlives a look at another screen. */
export function AccountGate({ onDone }: { onDone: () => void }) {
  const { t } = useTranslation('auth');
  const { t: tCommon } = useTranslation('common');
  const account = useStoreValue(currentAccount);
  const invitation = useKeptInvitation();
  const wasRevoked = useStoreValue(revokedHere);
  const [place, setPlace] = useState<Place>(() => (wantsAccount.getSnapshot() ? 'register' : 'signIn'));
  const [wantsForm, setWantsForm] = useState(false);
  const signIn = useSignIn();
  const registration = useRegistration();
  const goToSignIn = () => setPlace('signIn');

  async function submitSignIn() {
    const identifier = signIn.draft.identifier.trim();
    const result = await signIn.submit();
    const code = result.ok ? undefined : result.error.code;
    // A username doesn't tell where another mail would go.
    const isUnconfirmed = code === 'AUTH_EMAIL_UNCONFIRMED' && identifier.includes('@');
    const mayWait = code === 'AUTH_INVALID_CREDENTIALS' && unconfirmedAddress.is(identifier);
    if (isUnconfirmed || mayWait) registration.begin(identifier);
  }

  useEffect(() => wantsAccount.set(false), []);
  useEffect(() => preloadLater(Object.values(accountScreens)), []);

  const leave = useEffectEvent(onDone);
  useEffect(() => {
    if (account.status !== 'signedIn') return;
    revokedHere.set(false);
    unconfirmedAddress.forget();
    leave();
  }, [account.status]);

  const open = useEffectEvent((link: SignInLink) => {
    if (link.type !== 'authCallback') return setPlace(link);
    goToSignIn();
    void signIn
      .tryIt(() => completeCallback(link))
      .then(outcome => {
        const isForAccount = outcome.ok && outcome.data.kind === 'linked';
        // They have signed out since they went to connect it.
        if (isForAccount) signIn.tell(t('link.connected', { provider: getProviderLabel(link.provider) }));
      });
  });
  useEffect(() => deepLinkService.readSignIns(link => open(link)), []);

  if (typeof place === 'object') {
    switch (place.type) {
      case 'passwordRecovery':
        return (
          <AccountScreen
            load={accountScreens.newPassword}
            props={{
              link: place,
              onDone(notice) {
                signIn.change({ password: '' });
                signIn.tell(notice);
                goToSignIn();
              },
              onRequestLink: () => setPlace('forgotPassword'),
              onBack: goToSignIn,
            }}
          />
        );
      case 'emailVerification':
        return (
          <AccountScreen
            load={accountScreens.emailVerification}
            props={{
              link: place,
              async onDone() {
                await currentAccount.refresh();
                pushToast(t('link.verified'), 'success');
                goToSignIn();
              },
              onBack: goToSignIn,
            }}
          />
        );
      case 'sessionContinue':
        return (
          <AccountScreen
            load={accountScreens.handoff}
            props={{
              nonce: 'nonce' in place ? place.nonce : '',
              async onComplete() {
                await currentAccount.refresh();
                goToSignIn();
              },
              onCancel: goToSignIn,
            }}
          />
        );
    }
  }

  if (account.status === 'codeOwed') {
    return (
      <AccountScreen
        load={accountScreens.secondFactor}
        props={{
          loading: signIn.isRunning,
          errorCode: signIn.errorCode,
          onVerify: code => void signIn.tryIt(() => authService.verifyMfaChallenge(account.challenge.factorId, code)),
          onCancel() {
            signIn.tell(null);
            void currentAccount.signOut();
          },
        }}
      />
    );
  }

  const { confirmation } = registration;
  switch (place) {
    case 'forgotPassword':
      return (
        <AccountScreen
          load={accountScreens.forgotPassword}
          props={{ identifier: signIn.draft.identifier, onBack: goToSignIn }}
        />
      );
    case 'register':
      return (
        <AccountScreen
          load={accountScreens.register}
          props={{
            draft: registration.draft,
            onChange: registration.change,
            loading: registration.isRunning,
            errorCode: registration.errorCode,
            notice: invitation,
            emailConfirmation: confirmation && { ...confirmation, onUseDifferentEmail: registration.end },
            onSubmit: registration.submit,
            onSwitchToLogin() {
              registration.forget();
              if (confirmation) {
                signIn.change({ identifier: confirmation.email, password: '' });
                signIn.tell(t('confirmation.body'));
              }
              goToSignIn();
            },
          }}
        />
      );
    case 'signIn': {
      const reason = account.status === 'signedOut' && !signIn.notice ? account.reason : undefined;
      if (reason === 'AUTH_NETWORK_ERROR' && !wantsForm) {
        return <ReconnectScreen onRetry={() => void currentAccount.refresh()} onBack={() => setWantsForm(true)} />;
      }
      const isUnconfirmed = signIn.errorCode === 'AUTH_EMAIL_UNCONFIRMED';
      // Not every service tells an address that waits for its confirmation from a wrong password.
      const mayWait =
        signIn.errorCode === 'AUTH_INVALID_CREDENTIALS' && signIn.draft.identifier.trim() === confirmation?.email;
      return (
        <LoginScreen
          draft={signIn.draft}
          onChange={signIn.change}
          loading={signIn.isRunning}
          errorCode={signIn.isRunning ? null : (signIn.errorCode ?? reason ?? null)}
          notice={signIn.notice ?? (wasRevoked ? tCommon('system.sessionRevoked') : invitation)}
          emailConfirmation={isUnconfirmed || mayWait ? confirmation : null}
          onSubmit={submitSignIn}
          onRetry={currentAccount.refresh}
          onCreateAccount={() => setPlace('register')}
          onForgotPassword={() => {
            // Whoever comes back from there has waited, and finds the form.
            signIn.tell(null);
            setPlace('forgotPassword');
          }}
        />
      );
    }
  }
}

/** A link or the setup of a new computer can lead straight to a screen whose code hasn't arrived yet. */
const AccountScreen = <Props extends object>(props: ComponentProps<typeof Lazy<Props>>) => (
  <Lazy {...props} waiting={<StartupWait />} />
);
