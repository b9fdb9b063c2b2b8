import { useProfileMedia } from '#people/media/useProfileMedia.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import { ReachCircles } from '../../setup/ReachCircles.tsx';
import { WithAccount } from './AccountShell.tsx';

export const PrivacyView = () => (
  <WithAccount otherwise={null}>
    <OwnCircles />
  </WithAccount>
);

function OwnCircles() {
  const { userId } = useShell();
  const { record } = useProfileMedia(userId);
  if (!record) return null;
  const { displayName, avatar } = record;
  const name = displayName ?? '';
  return (
    <ReachCircles
      name={name}
      face={mark => (
        <UserAvatar displayName={name} seed={userId} pictures={[avatar.thumbnailUrl, avatar.url]} size={48} alt="">
          {mark}
        </UserAvatar>
      )}
    />
  );
}
