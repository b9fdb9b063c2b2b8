import { useState } from 'react';
import { clipboardService } from '#core/platform/clipboardService.ts';
import { writePost } from '#feed/posting/writePost.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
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
  const shell = useShell();
  const { features } = shell;
  const [status, setStatus] = useState('');
  const { id: userId, displayName: title, username, avatarUrl, coverUrl } = profile;

  async function copy() {
    const { ok } = await clipboardService.copyText(link);
    setStatus(t(ok ? 'reward.shared' : 'share.copyFailed'));
  }
  function shareInCommunity() {
    onClose();
    writePost(shell, { id: userId, text: link });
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
      <button type="button" className="people-share-way" onClick={shareInCommunity}>
        <Icon name="usersThree" />
        {t('share.community')}
        <Icon name="chevronRight" size="sm" />
      </button>
    </Dialog>
  );
}
