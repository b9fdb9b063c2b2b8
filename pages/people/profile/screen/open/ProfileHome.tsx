import { useReducer } from 'react';
import { useShownTogether } from '#core/loading/useShownTogether.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { type ProfilePieceProps, profileSections } from '../../profilePlaces.ts';
import { ProfileCommunitiesPanel } from './ProfileCommunitiesPanel.tsx';
import { ProfilePhotoStrip } from './ProfilePhotoStrip.tsx';
import { ProfileRecentActivity } from './ProfileRecentActivity.tsx';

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
        <ProfileCommunitiesPanel profile={profile} isOwn={piece.isOwn} isSought={seeksCommunities && isShown} />
        <ProfilePhotoStrip photos={profile.media} />
        <ProfileRecentActivity profile={profile} access={piece.cards.timeline} />
      </div>
    </>
  );
}
