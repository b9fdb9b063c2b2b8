import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { ProfileCoverImage } from '../../media/ProfileCoverImage.tsx';
import type { MemberProfile } from '../../records/memberProfile.ts';
import { ShareDialog } from '../../sharing/ShareDialog.tsx';

interface ShareProfilePanelProps extends DialogProps {
  profile: MemberProfile;
  link: string;
}

/** Shows what others will see, and where the link can go. */
export function ShareProfilePanel({ profile, ...sharing }: ShareProfilePanelProps) {
  const { id: userId, displayName: title, username, avatarUrl, coverUrl } = profile;
  return (
    <ShareDialog {...sharing} subjectId={userId}>
      <ProfileCoverImage userId={userId} fallbackUrl={coverUrl} height="low" />
      <MemberAvatar userId={userId} displayName={title} avatarUrl={avatarUrl} size={64} imageAlt="" />
      <b>{title}</b>
      {username && <small>@{username}</small>}
    </ShareDialog>
  );
}
