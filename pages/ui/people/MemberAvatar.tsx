import { UserAvatar, type UserAvatarProps } from './UserAvatar.tsx';

interface Member {
  userId?: string | undefined;
  displayName?: string | undefined;
  avatarUrl?: string | null | undefined;
  avatarSeed?: string | undefined;
}

interface MemberAvatarProps extends Omit<UserAvatarProps, 'displayName' | 'pictures' | 'seed' | 'alt'>, Member {
  member?: Member | null | undefined;
  /** The name, also for assistive technology. */
  label?: string | undefined;
  /** Tried when the member has no picture, or none that loads. */
  fallbackUrl?: string | null | undefined;
  imageAlt?: string | undefined;
}

/** The avatar of a member or user record, whose parts may also be given one by one. */
export function MemberAvatar({
  member,
  label,
  displayName = member?.displayName,
  userId = member?.userId,
  avatarUrl = member?.avatarUrl,
  avatarSeed = member?.avatarSeed,
  fallbackUrl,
  imageAlt,
  ...rest
}: MemberAvatarProps) {
  const name = label || displayName || '';
  return (
    <UserAvatar
      {...rest}
      displayName={displayName || name}
      pictures={[avatarUrl, fallbackUrl]}
      seed={avatarSeed ?? userId}
      alt={imageAlt ?? name}
    />
  );
}
