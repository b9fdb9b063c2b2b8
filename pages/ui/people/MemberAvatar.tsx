import { useRef } from 'react';
import { useMemberPicture } from './memberPictures.ts';
import { UserAvatar, type UserAvatarProps } from './UserAvatar.tsx';

interface Member {
  userId?: string | undefined;
  displayName?: string | undefined;
  avatarUrl?: string | null | undefined;
  avatarSeed?: string | undefined;
}

interface MemberAvatarProps
  extends Omit<UserAvatarProps, 'displayName' | 'pictures' | 'awaited' | 'seed' | 'alt' | 'onPictureFail' | 'ref'>,
    Member {
  member?: Member | null | undefined;
  /** The name, also for assistive technology. */
  label?: string | undefined;
  /** Tried after the record's own address, as long as nobody knows the member's picture. */
  fallbackUrl?: string | null | undefined;
  imageAlt?: string | undefined;
}

/**
 * The avatar of a member or user record, whose parts may also be given one by one. It shows the picture that the person
 * has now: the record's own address only fills the time until that is known.
 */
export function MemberAvatar({
  member,
  label,
  displayName = member?.displayName,
  userId = member?.userId,
  avatarUrl = member?.avatarUrl,
  avatarSeed = member?.avatarSeed,
  fallbackUrl,
  imageAlt,
  priority,
  ...rest
}: MemberAvatarProps) {
  const name = label || displayName || '';
  const element = useRef<HTMLSpanElement>(null);
  const { picture, isAwaited, retry } = useMemberPicture(userId, element);
  return (
    <UserAvatar
      {...rest}
      ref={element}
      displayName={displayName || name}
      pictures={picture ? [picture.thumbnailUrl, picture.url] : [avatarUrl, fallbackUrl]}
      // Known only of faces that are near: these needn't wait until the browser has found that out, too.
      priority={priority ?? (picture ? 'eager' : 'lazy')}
      onPictureFail={retry}
      awaited={isAwaited}
      // Records of one person have different seeds, but one id.
      seed={userId ?? avatarSeed}
      alt={imageAlt ?? name}
    />
  );
}
