import { type SyntheticEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Icon } from '#ui/icons/Icon.tsx';
import { useUiTexts } from '#ui/surroundings/uiSurroundings.ts';
import { PageAudio } from './PageMedia.tsx';
import { readWave } from './readWave.ts';
import { writeDuration } from './writeDuration.ts';
import './VoicePlayer.css';

interface VoicePlayerProps {
  src: string;
  /** Where the page has it at hand. */
  content?: Blob | undefined;
  /** What its button does, as long as it is silent. */
  label: string;
  /** It can be heard at this address. */
  onReady?: (() => void) | undefined;
  /** Whoever then finds another address hands it on: the sound continues there. */
  onError?: (() => void) | undefined;
}

const bars = 26;
const step = 5;
const height = { least: 4, most: 24 };
const silence: readonly number[] = Array.from({ length: bars }, () => 0);

/** Nobody understands two who speak at once. */
function silenceOthers(own: HTMLAudioElement): void {
  for (const other of document.querySelectorAll<HTMLAudioElement>('.ui-voice > audio')) {
    if (other !== own) other.pause();
  }
}

const drawWave = (wave: readonly number[]) =>
  wave
    .map((loudness, bar) => {
      const length = height.least + loudness * (height.most - height.least);
      return `M${bar * step + 1.5} ${(height.most - length) / 2 + 1.5}v${length - 3}`;
    })
    .join('');

/** Something that somebody has said: a round button, and how loud it is from beginning to end. */
export function VoicePlayer({ src, content, label, onReady, onError }: VoicePlayerProps) {
  const texts = useUiTexts();
  const sound = useRef<HTMLAudioElement>(null);
  const [isPlaying, setPlaying] = useState(false);
  const [{ position, duration }, setTime] = useState({ position: 0, duration: 0 });
  const [{ of, wave }, setWave] = useState({ of: '', wave: silence });
  const [use, setUse] = useState<'seen' | 'heard'>('seen');
  const isDrawn = of === src;
  useEffect(() => {
    if (isDrawn) return undefined;
    let isOver = false;
    void readWave(content ?? src, bars, use).then(found => {
      if (found && !isOver) setWave({ of: src, wave: found });
    });
    return () => {
      isOver = true;
    };
  }, [src, content, use, isDrawn]);

  /** Somebody wants to hear it, also while it has no address that works. */
  const isWanted = useRef(false);
  function play() {
    const { current } = sound;
    if (!current) return;
    isWanted.current = true;
    if (current.currentTime !== position) current.currentTime = position;
    // A sound that can't be played tells it as an error of its own.
    current.play().catch(() => setPlaying(false));
  }
  const goOn = useEffectEvent(() => isWanted.current && play());
  // biome-ignore lint/correctness/useExhaustiveDependencies: another address begins anew, and silent
  useEffect(() => void goOn(), [src]);

  const followTime = ({ currentTarget: { currentTime, duration } }: SyntheticEvent<HTMLAudioElement>) =>
    setTime({ position: currentTime, duration: Number.isFinite(duration) ? duration : 0 });
  function toggle() {
    if (isPlaying) sound.current?.pause();
    else play();
  }
  const heard = duration ? position / duration : 0;
  const line = drawWave(wave);
  return (
    <div className="ui-voice">
      <PageAudio
        ref={sound}
        src={src}
        controls={false}
        onPlay={({ currentTarget }) => {
          silenceOthers(currentTarget);
          setPlaying(true);
          setUse('heard');
        }}
        onPause={() => {
          isWanted.current = false;
          setPlaying(false);
        }}
        onLoadedMetadata={onReady}
        onTimeUpdate={followTime}
        onDurationChange={followTime}
        onError={onError}
      />
      <button type="button" aria-label={isPlaying ? texts.pause : label} onClick={toggle}>
        <Icon name={isPlaying ? 'pause' : 'playTriangle'} size={18} filled />
      </button>
      <span className="ui-voice-wave" style={{ '--heard': `${heard * 100}%` }}>
        <svg viewBox={`0 0 ${bars * step - 2} ${height.most}`} aria-hidden>
          <path d={line} />
        </svg>
        <svg viewBox={`0 0 ${bars * step - 2} ${height.most}`} aria-hidden>
          <path d={line} />
        </svg>
        <input
          type="range"
          aria-label={texts.position}
          min={0}
          max={Math.max(duration, 0.1)}
          step="any"
          value={position}
          onChange={({ currentTarget }) => {
            if (sound.current) sound.current.currentTime = currentTarget.valueAsNumber;
          }}
        />
      </span>
      <time>{writeDuration(isPlaying || position > 0 ? position : duration)}</time>
    </div>
  );
}
