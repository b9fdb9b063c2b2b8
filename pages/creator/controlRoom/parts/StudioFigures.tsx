import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { goLiveText } from '../../goLive/goLiveText.ts';
import type { StudioSession } from '../creatorStudioService.ts';

/** How the broadcast stands. */
export function StudioFigures({ session, isHere }: { session: StudioSession; isHere: boolean }) {
  const { t } = goLiveText.useTexts();
  const { isReturning } = useRoomState();
  const quality = useShellValue(
    shell => shell.use(voiceSession),
    ({ connectionQuality }) => connectionQuality,
  );
  const viewers = [{ label: t('figures.viewers'), value: session.viewerCount }];
  if (session.waitingCount) viewers.push({ label: t('figures.waiting'), value: session.waitingCount });
  const connection = { label: t('figures.connection'), value: t(`health.${isReturning ? 'reconnecting' : quality}`) };
  return <Stats rows={isHere ? [...viewers, connection] : viewers} />;
}
