import { clipsAvailable } from '#live/clips/clipsAvailable.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CreatorMonthlyGiftEarnings } from '../../league/CreatorMonthlyGiftEarnings.tsx';
import { SupportLeagueStudioCard } from '../../league/SupportLeagueStudioCard.tsx';
import { NextStream } from '../../schedule/NextStream.tsx';
import { ChannelChecklist } from './ChannelChecklist.tsx';
import { DevicesCard } from './DevicesCard.tsx';
import { FollowerCard } from './FollowerCard.tsx';
import { LatestStream } from './LatestStream.tsx';
import { OfflineDiscoveryHint } from './OfflineDiscoveryHint.tsx';
import { OwnMedia } from './OwnMedia.tsx';
import { TranslationCard } from './TranslationCard.tsx';

/** What comes next, how the latest stream went, and how people like it. */
export function Overview() {
  const { userId } = useShell();
  return (
    <>
      <NextStream userId={userId} isOwn invites />
      <OfflineDiscoveryHint />
      <LatestStream />
      <div className="creator-home-cards">
        <FollowerCard />
        <SupportLeagueStudioCard />
        <CreatorMonthlyGiftEarnings />
        <ChannelChecklist />
        <DevicesCard />
        <TranslationCard />
      </div>
      {clipsAvailable() && <OwnMedia userId={userId} />}
    </>
  );
}
