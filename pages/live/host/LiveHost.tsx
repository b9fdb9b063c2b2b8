import { useStoreValue } from '#core/state/useStoreValue.ts';
import { StudioPanel } from '#creator/studio/StudioPanel.tsx';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { preparedBroadcast } from '../broadcast/preparedBroadcast.ts';

const loadWatch = async () => (await import('../watch/LiveWatchWorkspace.tsx')).LiveWatchWorkspace;
const loadReplay = async () => (await import('../replays/ConnectedReplayPlayer.tsx')).ConnectedReplayPlayer;
const loadGoLive = async () => (await import('#creator/goLive/GoLiveWorkspace.tsx')).GoLiveWorkspace;
const loadStudio = async () => (await import('#creator/controlRoom/CreatorStudioWorkspace.tsx')).CreatorStudioWorkspace;
const loadLiveNow = async () => (await import('../liveNow/LiveWorkspace.tsx')).LiveWorkspace;

/** The stream or recording that people came for, the way live, or all that are. */
export function LiveHost({
  liveSessionId,
  studioSessionId,
  goLive,
  replayId,
  replayTitle: title,
  sourceClipId,
  returnTo = { view: 'live' },
}: PlaceOf<'live'>) {
  const { navigation, use } = useShell();
  const own = useStoreValue(use(preparedBroadcast));
  if (replayId) {
    const onClose = () => void navigation.open(returnTo);
    return <Lazy key={replayId} load={loadReplay} props={{ replayId, title, sourceClipId, onClose }} />;
  }
  if (goLive) {
    return (
      <>
        <StudioPanel current="broadcast" />
        <Lazy load={loadGoLive} props={{}} />
      </>
    );
  }
  // Whatever leads to one's own broadcast leads to where one steers it.
  const studioId = studioSessionId ?? (own?.id === liveSessionId ? liveSessionId : undefined);
  if (studioId) {
    return (
      <>
        <StudioPanel current="broadcast" />
        <Lazy key={studioId} load={loadStudio} props={{ liveSessionId: studioId }} />
      </>
    );
  }
  if (!liveSessionId) return <Lazy load={loadLiveNow} props={{}} />;
  const onBack = () => void navigation.open('live');
  return <Lazy key={liveSessionId} load={loadWatch} props={{ liveSessionId, onBack }} />;
}
