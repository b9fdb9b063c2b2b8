import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { openReplay } from '../clips/openReplay.ts';
import { ConnectedClipsViewer } from '../clipViewer/ConnectedClipsViewer.tsx';

/** The page of clips, and the ways that lead from there. */
export function ClipsHost({ clipId }: PlaceOf<'clips'>) {
  const shell = useShell();
  const { navigation, userId } = shell;
  return (
    <ConnectedClipsViewer
      actorId={userId}
      selectedId={clipId}
      onSelect={id => void navigation.open({ view: 'clips', ...(id && { clipId: id }) })}
      onReplay={(id, clip) => void openReplay(shell, { id }, clip.id)}
      onLive={liveSessionId => void navigation.open({ view: 'live', liveSessionId })}
      onCreator={({ creatorId }) => void openProfile(shell, creatorId)}
    />
  );
}
