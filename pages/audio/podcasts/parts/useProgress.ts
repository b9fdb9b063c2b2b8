import { useCallback, useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { audioPlayerService } from '../../player/audioPlayerService.ts';
import { type Progress, podcastService } from '../podcastService.ts';

export interface ListenerProgress {
  /** Nothing as long as nobody knows it. */
  of(episodeId: string): Progress | undefined;
  /** For what has changed here. */
  note(episodeId: string, progress: Progress): void;
}

/** How far the person has come in each episode. What they hear right now counts as well. */
export function useProgress(): ListenerProgress {
  const progress = useLoaded('own', podcastService.getPlaybackProgress);
  const { update } = progress;
  const note = useCallback(
    (episodeId: string, now: Progress) => update(known => new Map(known).set(episodeId, now)),
    [update],
  );
  const heardId = useShellValue(
    shell => shell.use(audioPlayerService),
    ({ item, position }) => (item?.type === 'podcast_episode' && position > 0 ? item.id : undefined),
  );
  const isOver = useShellValue(
    shell => shell.use(audioPlayerService),
    ({ status }) => status === 'ended',
  );
  const isKnown = progress.state === 'there';
  useEffect(() => {
    if (heardId && isKnown) note(heardId, isOver ? 'listened' : 'inProgress');
  }, [heardId, isOver, isKnown, note]);
  return { of: id => (progress.state === 'there' ? (progress.data.get(id) ?? 'unplayed') : undefined), note };
}
