import { useShell } from '../kernel/ShellProvider.tsx';
import { SlotPlace } from '../kernel/SlotPlace.tsx';
import { communityAside, communityMain, communitySide } from './framePlaces.ts';
import { UnavailableScreen } from './UnavailableScreen.tsx';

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
