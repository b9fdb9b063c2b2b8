import { Slider } from '#ui/choices/Slider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { PageImage } from './PageMedia.tsx';
import { writeDuration } from './writeDuration.ts';
import './Player.css';

interface PlayerProps {
  title: string;
  detail?: string | undefined;
  pictureUrl?: string | undefined;
  playing: boolean;
  onPlayingChange: (playing: boolean) => void;
  /** Both in seconds. */
  position: number;
  duration: number;
  onSeek: (position: number) => void;
}

/** The controls of a recording. What sounds belongs to its owner. */
export function Player({
  title,
  detail,
  pictureUrl,
  playing,
  onPlayingChange,
  position,
  duration,
  onSeek,
}: PlayerProps) {
  const texts = useUiTexts();
  return (
    <section className="ui-player" aria-label={title}>
      {pictureUrl && <PageImage src={pictureUrl} alt="" />}
      <div>
        <strong>{title}</strong>
        {detail && <small>{detail}</small>}
        <div className="ui-player-time">
          <time>{writeDuration(position)}</time>
          <Slider value={position} max={Math.max(duration, 1)} onChange={onSeek} aria-label={texts.position} />
          <time>{writeDuration(duration)}</time>
        </div>
      </div>
      <button type="button" aria-label={playing ? texts.pause : texts.play} onClick={() => onPlayingChange(!playing)}>
        <Icon name={playing ? 'pause' : 'playTriangle'} filled />
      </button>
    </section>
  );
}
