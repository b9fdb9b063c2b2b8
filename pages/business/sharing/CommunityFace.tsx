import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';

const size = 34;

/** Of the communities that the person is in, their picture is known. */
export function CommunityFace({ community }: { community: { readonly id: string; readonly name: string } }) {
  const known = useShell().use(communityStore).find(community.id);
  return known ? <CommunityMark community={known} size={size} /> : <PlaceMark community={community} size={size} />;
}
