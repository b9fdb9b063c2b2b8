import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { CreatorStudioWorkspace } from '#creator/controlRoom/CreatorStudioWorkspace.tsx';
import { LiveWatchWorkspace } from '#live/watch/LiveWatchWorkspace.tsx';
import { BalanceOverview } from '#operator/finance/BalanceOverview.tsx';
import { RootKivoFinancePanel } from '#operator/finance/RootKivoFinancePanel.tsx';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { ShellProvider } from '#shell/kernel/ShellProvider.tsx';
import { provide } from '#shell/kernel/service.ts';
import { createShell } from '#shell/start/createShell.ts';
import { Page, Sheet } from '#ui/layout/Sheet.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { SeriesStage, ShownScreen } from './seriesStage.ts';
import { createSeriesVoice } from './seriesVoice.ts';

/** The screen that the driver has asked for last. */
export function SeriesScreen({ stage }: { stage: SeriesStage }) {
  const shown = useStoreValue(stage.shown);
  if (shown.view === 'none') return null;
  if (shown.view === 'returned') {
    return (
      <main data-returned-live>
        <h1>Canlı yayınlar</h1>
      </main>
    );
  }
  return <OneScreen key={JSON.stringify([stage.userId, shown])} stage={stage} shown={shown} />;
}

interface OneScreenProps {
  stage: SeriesStage;
  shown: ShownScreen;
}

/** Each has a shell of its own, as each may belong to somebody else. */
function OneScreen({ stage, shown }: OneScreenProps) {
  const [shell] = useState(() => {
    const provides = [provide(voiceSession, createSeriesVoice(stage))];
    const report = (failure: unknown) => console.error('A part of the screen failed:', failure);
    return createShell({ features: [{ name: 'localSeries', provides }], userId: stage.userId, report });
  });
  const goBack = () => stage.shown.set({ view: 'returned' });
  // Wherever a screen leads, there is only the way back here.
  useEffect(() => shell.navigation.subscribe(() => stage.shown.set({ view: 'returned' })), [shell, stage]);
  return (
    <ShellProvider shell={shell}>
      <Sheet>
        {shown.view === 'watch' && <LiveWatchWorkspace liveSessionId={shown.liveSessionId} onBack={goBack} />}
        {shown.view === 'studio' && <CreatorStudioWorkspace liveSessionId={shown.liveSessionId} />}
        {shown.view === 'root' && (
          <Page>
            <BalanceOverview turn={0} mayOpen={() => true} openDesk={() => {}} />
            <RootKivoFinancePanel />
          </Page>
        )}
      </Sheet>
      <DialogLayer />
    </ShellProvider>
  );
}
