import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { nameScreen } from '#voice/sharing/nameScreen.ts';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';

/** How the broadcast stands. */
export function StudioQueueOverview({ session, isHere }: { session: StudioSession; isHere: boolean }) {
  const { t } = goLiveText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { isReturning } = useRoomState();
  const { quality, source } = useShellValue(
    shell => shell.use(voiceSession),
    ({ connectionQuality, screenShares }) => ({
      quality: connectionQuality,
      source: screenShares.find(({ isLocal }) => isLocal)?.sourceLabel,
    }),
  );
  const { status, capacity, waitingCount, priorityCount } = session;
  // Nobody is counted before it runs.
  const viewerCount = status === 'starting' ? '–' : session.viewerCount;
  const viewers: { label: string; value: string | number }[] = [
    { label: t('figures.viewers'), value: capacity === null ? viewerCount : `${viewerCount} / ${capacity}` },
  ];
  if (waitingCount) viewers.push({ label: t('figures.waiting'), value: waitingCount });
  if (priorityCount) viewers.push({ label: t('figures.priority'), value: priorityCount });
  const connection = { label: t('figures.connection'), value: t(`health.${isReturning ? 'reconnecting' : quality}`) };
  const shown = { label: t('screen'), value: source ? nameScreen({ type: 'screen', name: source }, tVoice) : '–' };
  return <Stats rows={isHere ? [...viewers, connection, shown] : viewers} />;
}
