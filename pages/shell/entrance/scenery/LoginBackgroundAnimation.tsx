import { useId } from 'react';
import { keysOf } from '#core/values/keysOf.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import './LoginBackgroundAnimation.css';

type Tone = 'accent' | 'warm' | 'neutral';

interface Chip {
  readonly icon: IconName | '@';
  /** In per cent of the background. */
  readonly left: number;
  readonly top: number;
  readonly tone: Tone;
  readonly delay: string;
}

const LOGIN_BACKGROUND_CHIPS: readonly Chip[] = [
  { icon: 'users', left: 6, top: 14, tone: 'accent', delay: '0s' },
  { icon: '@', left: 48, top: 8, tone: 'warm', delay: '-9s' },
  { icon: 'hash', left: 94, top: 18, tone: 'neutral', delay: '-5s' },
  { icon: 'microphone', left: 8, top: 88, tone: 'neutral', delay: '-12s' },
  { icon: 'headphones', left: 42, top: 92, tone: 'accent', delay: '-7s' },
  { icon: 'inbox', left: 90, top: 78, tone: 'neutral', delay: '-15s' },
];

/** Two swings of different length, so that no two waves look alike. */
function drawWave(height: number, length: number): string {
  const points = Array.from({ length: 41 }, (_, at) => {
    const x = at * 40;
    return `${x} ${(height + 26 * Math.sin(x / length) + 13 * Math.sin((2.4 * x) / length)).toFixed(1)}`;
  });
  return `M${points.join('L')}`;
}

const waves: Record<Tone, readonly string[]> = {
  accent: [0, 1, 2, 3].map(at => drawWave(620 + 40 * at, 170 + 24 * at)),
  warm: [drawWave(226, 210), drawWave(262, 180)],
  neutral: [drawWave(352, 240), drawWave(392, 200)],
};
const tones = keysOf(waves);

/** Lies under every screen of people who aren't signed in. */
export function LoginBackgroundAnimation() {
  const id = useId();
  const stroke = (tone: Tone) => `url(#${id}${tone})`;
  return (
    <div className="shell-auth-background" aria-hidden="true">
      <i className="shell-auth-background-glow" data-tone="accent" />
      <i className="shell-auth-background-glow" data-tone="warm" />
      <i className="shell-auth-background-grid" />
      <svg aria-hidden="true" viewBox="0 0 1600 900" preserveAspectRatio="xMidYMid slice" fill="none">
        <defs>
          {tones.map(tone => (
            <linearGradient key={tone} id={id + tone} data-tone={tone} gradientUnits="userSpaceOnUse" x2="1600">
              <stop stopColor="currentColor" stopOpacity="0" />
              <stop offset="0.5" stopColor="currentColor" />
              <stop offset="1" stopColor="currentColor" stopOpacity="0" />
            </linearGradient>
          ))}
        </defs>
        {waves.accent.map((wave, at) => (
          <path key={wave} d={wave} stroke={stroke('accent')} strokeWidth={1.6 - 0.25 * at} opacity={1 - 0.2 * at} />
        ))}
        {[...waves.warm, ...waves.neutral].map((wave, at) => (
          <path key={wave} d={wave} stroke={stroke(at < 2 ? 'warm' : 'neutral')} opacity={at < 2 ? 0.8 : 0.5} />
        ))}
        {tones.map(tone => (
          <path
            key={tone}
            className="shell-auth-background-dash"
            d={waves[tone][0]}
            pathLength={100}
            stroke={stroke(tone)}
          />
        ))}
      </svg>
      {tones.map(tone => (
        <i key={tone} className="shell-auth-background-particle" data-tone={tone} />
      ))}
      <svg
        aria-hidden="true"
        className="shell-auth-background-network"
        viewBox="0 0 100 100"
        preserveAspectRatio="none"
        fill="none"
      >
        <path d="M6 14L48 8L94 18L90 78L42 92L8 88Z" vectorEffect="non-scaling-stroke" stroke="currentColor" />
      </svg>
      {LOGIN_BACKGROUND_CHIPS.map(({ icon, left, top, tone, delay }) => (
        <span
          key={icon}
          className="shell-auth-background-chip"
          data-tone={tone}
          style={{ left: `${left}%`, top: `${top}%`, animationDelay: delay }}
        >
          {icon === '@' ? <b>@</b> : <Icon name={icon} size="lg" />}
        </span>
      ))}
      <i className="shell-auth-background-specks" />
      <i className="shell-auth-background-vignette" />
    </div>
  );
}
