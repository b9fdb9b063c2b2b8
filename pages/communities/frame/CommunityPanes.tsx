import { communityAside, communityMain, communitySide } from '#shell/frame/framePlaces.ts';
import { UnavailableScreen } from '#shell/frame/UnavailableScreen.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';

/** An open community, made of what its features bring. */
export function CommunityPanes() {
  const { features } = useShell();
  return (
    <>
      <SlotPlace slot={communitySide} props={{}} />
      {features.entriesOf(communityMain).length ? <SlotPlace slot={communityMain} props={{}} /> : <UnavailableScreen />}
      <SlotPlace slot={communityAside} props={{}} />
    </>
  );
}
