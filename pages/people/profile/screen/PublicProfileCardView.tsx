import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { PublicProfileCard } from '../profileContext.ts';
import { ProfileFrame } from './ProfileFrame.tsx';
import './ClosedProfile.css';

/** All that is to be seen of somebody whom one can't even ask. */
export function PublicProfileCardView({ identity }: { identity: PublicProfileCard }) {
  const { displayName: title, username } = identity;
  return (
    <ProfileFrame name={title} mode="public-read-only">
      <PlaceCover seed={identity.username} height="page" fade />
      <header className="people-page-head profile-header">
        <MemberAvatar displayName={title} avatarUrl={identity.avatarUrl} size={90} priority="eager" />
        <h1>{title}</h1>
        {username && <p>@{username}</p>}
      </header>
    </ProfileFrame>
  );
}
