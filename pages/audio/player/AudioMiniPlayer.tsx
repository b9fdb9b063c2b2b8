import type { KeyboardEvent } from 'react';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { AudioCover } from '../frame/AudioCover.tsx';
import { audioPlayerService } from './audioPlayerService.ts';
import { isSounding, restartAfter } from './audioPlayerSnapshot.ts';
import { audioPlayerText } from './audioPlayerText.ts';
import { PlaceInEpisode } from './parts/PlaceInEpisode.tsx';
import { PlayerStatus } from './parts/PlayerStatus.tsx';
import { SoundControls } from './parts/SoundControls.tsx';
import './AudioMiniPlayer.css';

/** In seconds, with the arrow keys. */
const leap = 15;

/** What the person listens to, at hand on every screen. */
export function AudioMiniPlayer() {
  const { t } = audioPlayerText.useTexts();
  const { use } = useShell();
  const { item, queue, status, isRewindable } = useShellValue(
    shell => shell.use(audioPlayerService),
    ({ item, queue, status, position }) => ({ item, queue, status, isRewindable: position > restartAfter }),
  );
  const { service } = use(audioPlayerService);
  if (!item || !service) return null;
  const isEpisode = item.type === 'podcast_episode';
  const index = queue.findIndex(({ id }) => id === item.id);
  const isHeard = isSounding({ status });

  function handleKey(event: KeyboardEvent): void {
    if (event.target !== event.currentTarget || !service) return;
    const { position } = use(audioPlayerService).getSnapshot();
    const work = {
      ' ': service.togglePlayback,
      ArrowLeft: () => service.seek(position - leap),
      ArrowRight: () => service.seek(position + leap),
      m: service.toggleMuted,
    }[event.key.length === 1 ? event.key.toLowerCase() : event.key];
    if (!work) return;
    event.preventDefault();
    work();
  }

  return (
    <section
      className="audio-player"
      aria-label={t('player', { title: item.title })}
      aria-keyshortcuts="Space ArrowLeft ArrowRight M"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keys above are for whoever stands here
      tabIndex={0}
      onKeyDown={handleKey}
    >
      <div className="audio-player-row">
        <AudioCover audio={item} />
        <div className="audio-player-title">
          <strong>{item.title}</strong>
          <PlayerStatus />
        </div>
        <div className="audio-player-transport">
          {isEpisode && (
            <IconButton
              icon="skipBack"
              label={t('previous')}
              disabled={index <= 0 && !isRewindable}
              onClick={service.previous}
            />
          )}
          <IconButton
            icon={isHeard ? 'pause' : 'playTriangle'}
            className="audio-player-main"
            filled
            label={t(isHeard ? 'pause' : 'play')}
            // A broadcast that is over can't be heard any more.
            disabled={!isEpisode && status === 'ended'}
            onClick={service.togglePlayback}
          />
          {isEpisode && (
            <IconButton
              icon="skipForward"
              label={t('next')}
              disabled={index < 0 || index === queue.length - 1}
              onClick={service.next}
            />
          )}
        </div>
        {isEpisode && <PlaceInEpisode />}
        <SoundControls />
        <IconButton icon="close" label={t('close')} onClick={service.clear} />
      </div>
    </section>
  );
}
