import { useReducer } from 'react';
import { useShownTogether } from '#core/loading/useShownTogether.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { type ProfilePieceProps, profileSections } from '../../profilePlaces.ts';
import { ProfilePhotos } from './ProfilePhotos.tsx';
import { RecentActivity } from './RecentActivity.tsx';
import { ShownCommunities } from './ShownCommunities.tsx';

interface ProfileHomeProps {
  profile: MemberProfile;
  piece: ProfilePieceProps;
  /** The viewer came for them. */
  seeksCommunities?: boolean;
}

/** The first part of a profile: the best of the person's channel, and below it where they are and what they write. */
export function ProfileHome({ profile, piece, seeksCommunities = false }: ProfileHomeProps) {
  const { features } = useShell();
  const [knownPieces, tellKnown] = useReducer((count: number, isKnown: boolean) => count + Number(isKnown), 0);
  const isShown = useShownTogether(true, knownPieces >= features.entriesOf(profileSections).length);
  return (
    <>
      <SlotPlace slot={profileSections} props={{ ...piece, onKnown: tellKnown }} />
      <div className="people-page-sections" data-awaited={!isShown}>
        <ShownCommunities profile={profile} isOwn={piece.isOwn} isSought={seeksCommunities && isShown} />
        <ProfilePhotos photos={profile.media} />
        <RecentActivity profile={profile} access={piece.cards.timeline} />
      </div>
    </>
  );
}
