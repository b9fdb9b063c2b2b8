import { useEffect, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { profileMediaService } from '#people/media/profileMediaService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { FileInput } from '#ui/fields/FileInput.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import type { Onboarding } from '../flow/useOnboarding.ts';
import './ProfileCard.css';

interface ProfileCardProps {
  onboarding: Onboarding;
  photoAddress: string | undefined;
}

/** The person as others will see them. Pressing the face chooses another. */
export function ProfileCard({ onboarding, photoAddress }: ProfileCardProps) {
  const { t } = useTranslation('common');
  const { t: tAuth } = useTranslation('auth');
  const shell = useShell();
  const chooser = useRef<HTMLInputElement>(null);
  const checking = useRef<AbortController>(undefined);
  const [isRefused, setRefused] = useState(false);
  useEffect(() => () => checking.current?.abort(), []);
  const { photo, setPhoto, draft } = onboarding;
  const { displayName, username, statusText } = draft.profile;
  const handle = username.trim().replace(/^@+/, '');

  /** Only the last choice counts, whichever is looked through first, and none once the card is gone. */
  async function choose(file: File | undefined) {
    checking.current?.abort();
    setRefused(false);
    if (!file) return setPhoto(undefined);
    const check = new AbortController();
    checking.current = check;
    const answer = await shell.use(profileMediaService).validateFile('avatar', file, check.signal);
    if (check.signal.aborted || shell.hasEnded) return;
    if (answer.ok) setPhoto(file);
    else setRefused(true);
  }

  return (
    <div className="account-profile-card">
      <PlaceCover seed={shell.userId} height="low" />
      <button type="button" aria-label={tAuth('approved.addPhoto')} onClick={() => chooser.current?.click()}>
        <UserAvatar displayName={displayName} seed={shell.userId} pictures={[photoAddress]} size={108} alt="" />
        <Icon name="image" size={17} filled />
      </button>
      <FileInput
        ref={chooser}
        accept="image/png,image/jpeg,image/webp"
        label={tAuth('approved.addPhoto')}
        onChoose={([file]) => void choose(file)}
      />
      <b>{displayName.trim() || t('onboarding.displayNamePlaceholder')}</b>
      {handle && <span>@{handle}</span>}
      {statusText.trim() && (
        <p>
          <Icon name="chatCircleDots" size="sm" />
          {statusText.trim()}
        </p>
      )}
      {isRefused && (
        <p role="alert" className="account-setup-fault">
          {tAuth('approved.photoError')}
        </p>
      )}
      {photo && (
        <Button size="s" kind="quiet" onClick={() => void choose(undefined)}>
          {tAuth('approved.removePhoto')}
        </Button>
      )}
    </div>
  );
}
