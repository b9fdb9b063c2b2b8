import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EndedBroadcastBanner } from '#live/replays/EndedBroadcastBanner.tsx';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';
import { findLastStream } from '../lastStream.ts';

/** How the broadcast went. */
export function StudioSummary({ session }: { session: StudioSession }) {
  const { t } = goLiveText.useTexts();
  const { t: tNow } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { navigation } = useShell();
  const summary = useLoaded(session.id, () => findLastStream());
  const found = summary.state === 'there' && summary.data?.sessionId === session.id ? summary.data : undefined;
  const counted = (Date.parse(session.endedAt ?? session.startedAt) - Date.parse(session.startedAt)) / 1000;
  const rows = [
    { label: t('summary.duration'), value: writeDuration(found?.durationSeconds ?? counted) },
    { label: t('summary.peak'), value: found?.peakConcurrentViewers ?? '–' },
    { label: t('figures.viewers'), value: found?.uniqueViewerCount ?? '–' },
    { label: t('summary.messages'), value: found?.chatMessageCount ?? '–' },
  ];
  return (
    <EmptyRoom scene="campfire" title={tLive('studio.ended')} text={session.title}>
      <div className="creator-studio-summary">
        {summary.state !== 'waiting' && <Stats rows={rows} />}
        <EndedBroadcastBanner />
        <Button kind="primary" onClick={() => void navigation.open('live')}>
          {tNow('watch.back')}
        </Button>
      </div>
    </EmptyRoom>
  );
}
