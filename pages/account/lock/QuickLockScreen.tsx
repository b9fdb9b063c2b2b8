import { type FormEvent, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { AuthCard } from '#shell/entrance/AuthCard.tsx';
import { AuthFrame } from '#shell/entrance/AuthFrame.tsx';
import type { Person } from '#shell/frame/person.ts';
import { quickLock } from '#shell/gates/quickLock.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { Form } from '#ui/fields/Form.tsx';
import { PasswordInput } from '#ui/fields/PasswordInput.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { authErrorKey } from '../auth/authErrorMap.ts';
import { authService } from '../auth/authService.ts';
import { quickLockCopy } from './quickLockCopy.ts';
import './QuickLockScreen.css';

export function QuickLockScreen({ person, onLogout }: { person: Person; onLogout: () => void }) {
  const { t, locale } = useTranslation('auth');
  const { t: tNavigation } = useTranslation('navigation');
  const copy = quickLockCopy(locale);
  const shell = useShell();
  const username = findPerson(shell, person.userId)?.username;
  const [password, setPassword] = useState('');
  const [isChecking, setChecking] = useState(false);
  const [refusal, setRefusal] = useState('');

  async function unlock(event: FormEvent) {
    event.preventDefault();
    if (!password.trim() || isChecking) return;
    setChecking(true);
    setRefusal('');
    const result = await authService.reauthenticateCurrentUser(password);
    setChecking(false);
    if (result.ok) shell.use(quickLock).unlock();
    else if (result.error.code === 'AUTH_INVALID_CREDENTIALS') setRefusal(copy.wrongPassword);
    // Nobody could be asked. Whose session has really ended sees no lock any more.
    else if (result.error.code === 'AUTH_SESSION_EXPIRED') setRefusal(t('error.AUTH_NETWORK_ERROR'));
    else setRefusal(t(authErrorKey(result.error.code)));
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
          <Field label={copy.password} error={refusal}>
            <PasswordInput size="l" data-first-focus value={password} onChange={setPassword} />
          </Field>
          <Button kind="primary" size="l" type="submit" busy={isChecking} disabled={!password.trim()}>
            {copy.unlock}
          </Button>
        </Form>
        <footer className="shell-auth-card-foot">
          <button type="button" className="shell-auth-link" onClick={onLogout}>
            {tNavigation('sidebar.logout')}
          </button>
        </footer>
      </AuthCard>
    </AuthFrame>
  );
}
