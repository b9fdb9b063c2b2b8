import { useRef } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import { directFiles } from '../files/directFiles.ts';
import type { GroupPerson } from '../records/groupConversation.ts';
import './GroupAvatarStack.css';

interface GroupAvatarStackProps {
  name: string;
  photoPath?: string | null | undefined;
  /** They stand for the group as long as it has no photo; the reader joins them where there is room. */
  people: readonly GroupPerson[];
  size: number;
}

const shownPeople = 3;

/** The photo of a group, or three of its faces in the room of one. Its name stands beside it. */
export function GroupAvatarStack({ name, photoPath, people, size }: GroupAvatarStackProps) {
  const { use, userId } = useShell();
  const own = useStoreValue(use(ownProfileStore));
  const hasFailed = useRef(false);
  const photo = useLoaded(photoPath ?? undefined, () =>
    use(directFiles).createVerifiedAttachmentUrl(photoPath!, { forceRefresh: hasFailed.current }),
  );
  // Its letters stand in for it.
  useUnmissed(photo);
  // Its address ends after a while. A photo that no new one shows is left alone.
  const renew = () => {
    if (hasFailed.current) return;
    hasFailed.current = true;
    photo.reload();
  };
  if (photoPath) {
    const pictures = photo.state === 'there' ? [photo.data] : [];
    return <UserAvatar displayName={name} pictures={pictures} onPictureFail={renew} size={size} alt="" />;
  }
  const reader: GroupPerson = { id: userId, name: own?.displayName ?? '' };
  const shown = [...people.filter(({ id }) => id !== userId), reader].slice(0, shownPeople);
  return (
    <span className="direct-group-face" style={{ '--size': `${size}px` }} data-count={shown.length} aria-hidden="true">
      {shown.map(({ id, name, avatarUrl }) => (
        <MemberAvatar
          key={id}
          userId={id}
          displayName={name}
          avatarUrl={avatarUrl}
          size={shown.length > 1 ? Math.round(size * 0.58) : size}
          imageAlt=""
        />
      ))}
    </span>
  );
}
