import { useProfileMedia } from '#people/media/useProfileMedia.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';

/** Somebody's picture as it is now. The avatars of the workspace follow it by themselves, but only there. */
export function Face({ person, size }: { person: FriendPerson; size: number }) {
  const { record } = useProfileMedia(person.userId);
  return (
    <UserAvatar
      displayName={person.displayName}
      seed={person.userId}
      pictures={[record?.avatar.thumbnailUrl, record?.avatar.url, person.avatarUrl]}
      size={size}
      alt=""
    />
  );
}
