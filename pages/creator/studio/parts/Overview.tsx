import { clipsAvailable } from '#live/clips/clipsAvailable.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { GiftEarningsCard } from '../../league/GiftEarningsCard.tsx';
import { LeagueRankCard } from '../../league/LeagueRankCard.tsx';
import { NextStream } from '../../schedule/NextStream.tsx';
import { ChannelChecklist } from './ChannelChecklist.tsx';
import { DevicesCard } from './DevicesCard.tsx';
import { FollowerCard } from './FollowerCard.tsx';
import { LatestStream } from './LatestStream.tsx';
import { OfflineDiscovery } from './OfflineDiscovery.tsx';
import { OwnMedia } from './OwnMedia.tsx';
import { TranslationCard } from './TranslationCard.tsx';

/** What comes next, how the latest stream went, and how people like it. */
export function Overview() {
  const { userId } = useShell();
  return (
    <>
      <NextStream userId={userId} isOwn invites />
      <OfflineDiscovery />
      <LatestStream />
      <div className="creator-home-cards">
        <FollowerCard />
        <LeagueRankCard />
        <GiftEarningsCard />
        <ChannelChecklist />
        <DevicesCard />
        <TranslationCard />
      </div>
      {clipsAvailable() && <OwnMedia userId={userId} />}
    </>
  );
}
