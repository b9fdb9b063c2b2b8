import { useState } from 'react';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { ProfileCoverImage } from '../../../media/ProfileCoverImage.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { SendToFriend } from './SendToFriend.tsx';
import './ShareProfileDialog.css';

interface ShareProfileDialogProps extends DialogProps {
  profile: MemberProfile;
  link: string;
}

/** Shows what others will see, and where the link can go. */
export function ShareProfileDialog({ profile, link, onClose }: ShareProfileDialogProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { features } = useShell();
  const [status, setStatus] = useState('');
  const { id: userId, displayName: title, username, avatarUrl, coverUrl } = profile;

  async function copy() {
    const { ok } = await clipboardService.copyText(link);
    setStatus(t(ok ? 'reward.shared' : 'share.copyFailed'));
  }
  return (
    <Dialog open size="s" className="people-share" title={t('share.title')} onClose={onClose}>
      <div className="people-share-card">
        <ProfileCoverImage userId={userId} fallbackUrl={coverUrl} height="low" />
        <MemberAvatar userId={userId} displayName={title} avatarUrl={avatarUrl} size={64} imageAlt="" />
        <b>{title}</b>
        {username && <small>@{username}</small>}
      </div>
      <div className="people-share-link">
        <output aria-label={t('share.link')}>{link.replace('https://', '')}</output>
        <Button kind="primary" icon="copy" data-dialog-initial-focus onClick={() => void copy()}>
          {tCommon('address.copy')}
        </Button>
      </div>
      <p role="status">{status}</p>
      {features.screenOf('directMessages') && <SendToFriend link={link} />}
    </Dialog>
  );
}
