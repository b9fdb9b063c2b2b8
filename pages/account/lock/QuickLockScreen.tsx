import { type SubmitEvent, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import type { Person } from '#shell/frame/person.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PasswordCheckField } from '../auth/PasswordCheckField.tsx';
import { usePasswordCheck } from '../auth/usePasswordCheck.ts';
import { useSignInMethods } from '../session/useSignInMethods.ts';
import { quickLockCopy } from './quickLockCopy.ts';
import './QuickLockScreen.css';

export function QuickLockScreen({ person, onLogout }: { person: Person; onLogout: () => void }) {
  const { t, locale } = useTranslation('navigation');
  const copy = quickLockCopy(locale);
  const shell = useShell();
  const username = useStoreValue(shell.use(ownProfileStore), profile => profile?.username);
  const check = usePasswordCheck(copy.wrongPassword);
  const hint = useSignInMethods().includes('email') ? undefined : copy.noPassword;
  const [isChecking, setChecking] = useState(false);

  async function unlock(event: SubmitEvent) {
    event.preventDefault();
    if (!check.password.trim() || isChecking) return;
    setChecking(true);
    const isTheirs = await check.check();
    setChecking(false);
    if (isTheirs) shell.use(quickLock).unlock();
  }
  return (
    <AuthFrame>
      <AuthCard icon="lock" eyebrow={copy.eyebrow} title={copy.title} subtitle={copy.body}>
        <p className="account-lock-person">
          <MemberAvatar member={person} size={36} imageAlt="" />
          <strong>{person.displayName}</strong>
          {username && <small>@{username}</small>}
        </p>
        <Form className="shell-auth-form" onSubmit={unlock}>
          <PasswordCheckField check={check} label={copy.password} hint={hint} size="l" data-first-focus />
          <Button kind="primary" size="l" type="submit" busy={isChecking} disabled={!check.password.trim()}>
            {copy.unlock}
          </Button>
        </Form>
        <footer className="shell-auth-card-foot">
          <button type="button" className="shell-auth-link" onClick={onLogout}>
            {t('sidebar.logout')}
          </button>
        </footer>
      </AuthCard>
    </AuthFrame>
  );
}
