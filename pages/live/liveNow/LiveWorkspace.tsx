import { useEffect, useState } from 'react';
import { useOffered } from '#core/flags/useOffered.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { MonthlyRankingRow } from '#creator/league/MonthlyRankingRow.tsx';
import { SupportLeagueBanner } from '#creator/league/SupportLeagueBanner.tsx';
import { ProgramCard } from '#creator/programme/ProgramCard.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { followMedia } from '#ui/layout/followMedia.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page, Panel } from '#ui/layout/Sheet.tsx';
import { LiveDiscoveryList } from '../discovery/LiveDiscoveryList.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { CreatorsToFollow } from './parts/CreatorsToFollow.tsx';
import { liveNowResults } from './parts/createLiveNowResults.ts';
import { LiveNow } from './parts/LiveNow.tsx';
import { PublisherDiscoveryView } from './parts/PublisherDiscoveryView.tsx';
import { UpcomingStreams } from './parts/UpcomingStreams.tsx';
import './LiveWorkspace.css';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';

const hasLittleRoom = followMedia('(width < 1280px)');

/** Where people find who is live, who will be, and whom to follow. */
export function LiveWorkspace() {
  const { t } = liveNowText.useTexts();
  const isNarrow = useStoreValue(hasLittleRoom);
  const canApply = useOffered('enablePublisherApplication');
  const [isDiscovering, setDiscovering] = useState(false);
  const { navigation, use } = useShell();
  const category = useStoreValue(use(liveNowResults), ({ query }) => query.category);
  const [visit, setVisit] = useState(0);
  // Whoever opens Live Now again while they are there wants to see it from the start.
  useEffect(
    () =>
      navigation.subscribe(place => {
        if (place.view !== 'live' || place.liveSessionId) return;
        setDiscovering(false);
        setVisit(last => last + 1);
      }),
    [navigation],
  );
  const soon = (
    <div className="live-now-soon">
      <UpcomingStreams />
      <CreatorsToFollow onShowAll={() => setDiscovering(true)} />
      <div>
        <SupportLeagueBanner />
        <MonthlyRankingRow category={category} />
      </div>
      <LiveDiscoveryList />
      {canApply && <ProgramCard />}
    </div>
  );
  if (isDiscovering) {
    return (
      <Page ref={takeLostFocus} tabIndex={-1} label={t('discover.title')}>
        <ScrollArea className="live-now">
          <PublisherDiscoveryView onBack={() => setDiscovering(false)} />
        </ScrollArea>
      </Page>
    );
  }
  return (
    <>
      <Page ref={takeLostFocus} tabIndex={-1} label={t('title')}>
        <LiveNow key={visit}>{isNarrow && soon}</LiveNow>
      </Page>
      {!isNarrow && (
        <Panel label={t('schedule.title')} className="live-now-beside">
          <ScrollArea>{soon}</ScrollArea>
        </Panel>
      )}
    </>
  );
}
