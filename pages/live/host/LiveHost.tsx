import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';

const loadWatch = async () => (await import('../watch/LiveWatchWorkspace.tsx')).LiveWatchWorkspace;
const loadReplay = async () => (await import('../replays/ConnectedReplayPlayer.tsx')).ConnectedReplayPlayer;
const loadLiveNow = async () => (await import('../liveNow/LiveWorkspace.tsx')).LiveWorkspace;

/** The stream or recording that people came for, or all that are live. */
export function LiveHost({ liveSessionId, replayId, sourceClipId, returnTo = { view: 'live' } }: PlaceOf<'live'>) {
  const { navigation } = useShell();
  if (replayId) {
    const onClose = () => void navigation.open(returnTo);
    return <Lazy key={replayId} load={loadReplay} props={{ replayId, sourceClipId, onClose }} />;
  }
  if (!liveSessionId) return <Lazy load={loadLiveNow} props={{}} />;
  const onBack = () => void navigation.open('live');
  return <Lazy key={liveSessionId} load={loadWatch} props={{ liveSessionId, onBack }} />;
}
