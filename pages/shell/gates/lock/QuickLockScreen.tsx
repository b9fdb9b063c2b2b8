import { type FormEvent, useState } from 'react';
import { authService } from '#account/auth/authService.ts';
import { AuthCard } from '#account/frame/AuthCard.tsx';
import { AuthFrame } from '#account/frame/AuthFrame.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { PasswordInput } from '#ui/fields/PasswordInput.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { Person } from '../../frame/person.ts';
import { useShell } from '../../kernel/ShellProvider.tsx';
import { findPerson } from '../../navigation/openProfile.ts';
import { quickLock } from '../quickLock.ts';
import './QuickLockScreen.css';

/** Its words are English in every language. */
export function QuickLockScreen({ person, onLogout }: { person: Person; onLogout: () => void }) {
  const username = findPerson(useShell(), person.userId)?.username;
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
    if (result.ok) quickLock.unlock();
    else setRefusal(result.error.message);
  }
  return (
    <AuthFrame>
      <AuthCard
        icon="lock"
        eyebrow="Quick lock"
        title="Corvela is locked"
        subtitle="Your desktop session is still active, but chat content is hidden until you unlock this local view."
      >
        <p className="shell-quick-lock-person">
          <MemberAvatar member={person} size={36} imageAlt="" />
          <strong>{person.displayName}</strong>
          {username && <small>@{username}</small>}
        </p>
        <form className="account-form" onSubmit={unlock}>
          <Field label="Account password" error={refusal}>
            <PasswordInput size="l" data-first-focus value={password} onChange={setPassword} />
          </Field>
          <Button kind="primary" size="l" type="submit" busy={isChecking} disabled={!password.trim()}>
            Unlock locally
          </Button>
        </form>
        <footer className="account-card-foot">
          <button type="button" className="account-link" onClick={onLogout}>
            Log out
          </button>
        </footer>
      </AuthCard>
    </AuthFrame>
  );
}
