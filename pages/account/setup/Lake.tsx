import type { ReactNode } from 'react';
import './Lake.css';

const trees = [
  [26, 586, 0.62],
  [62, 568, 0.84],
  [104, 594, 0.56],
  [300, 608, 0.4],
  [326, 598, 0.52],
  [520, 578, 0.7],
  [556, 562, 0.92],
  [590, 588, 0.62],
] as const;
const stars =
  'M60 90h0M276 20h0M330 130h0M470 70h0M540 190h0M400 230h0M90 330h0M270 300h0M560 340h0M30 220h0M150 236h0M500 290h0';
const reeds = [
  [74, 826, 1],
  [118, 822, 0.7],
  [362, 836, 0.6],
] as const;

const place = ([x, y, scale]: readonly [number, number, number]) => `translate(${x}px, ${y}px) scale(${scale})`;

export interface LakeProps {
  sun: readonly [x: number, y: number];
  boat: readonly [x: number, y: number, scale: number];
  isEvening?: boolean;
  /** Stands between the hills and the water. */
  farShore?: ReactNode;
  /** Takes the place of the landing stage. */
  nearShore?: ReactNode;
}

export const LandingStage = () => (
  <>
    <path className="account-lake-wood" d="M600 782H418l-16 18h198z" />
    <path className="account-lake-posts" d="M402 800h198v9H402zM426 809h10v34h-10zM520 809h10v34h-10z" />
    {reeds.map(reed => (
      <g key={reed[0]} className="account-lake-reed" style={{ transform: place(reed) }}>
        <path d="M0 10c-2-26-10-44-20-56M6 10c0-32 2-50 6-72M14 10c2-22 10-34 20-44" />
        <path d="M12-62v-14M-20-46l-5-9" />
      </g>
    ))}
  </>
);

/** One lake through all steps: the sun moves on with each, and night falls with the dark theme. */
export const Lake = ({ sun: [x, y], boat, isEvening, farShore, nearShore = <LandingStage /> }: LakeProps) => (
  <svg className="account-lake" viewBox="0 0 600 900" preserveAspectRatio="xMidYMax slice" aria-hidden="true">
    <path className="account-lake-sky" d="M0 0h600v900H0z" />
    <linearGradient id="account-lake-evening" x2="0" y2="1">
      <stop offset="0" />
      <stop offset="1" />
    </linearGradient>
    <path
      className="account-lake-evening"
      data-shown={isEvening}
      d="M0 0h600v620H0z"
      fill="url(#account-lake-evening)"
    />
    <g className="account-lake-sun" style={{ transform: `translate(${x}px, ${y}px)` }}>
      <circle r="128" opacity=".14" />
      <circle r="84" opacity=".22" />
      <circle r="46" />
    </g>
    <path className="account-lake-stars" d={stars} />
    <path
      className="account-lake-clouds"
      d="M392 150a22 22 0 0 1 42-9 17 17 0 0 1 26 9 14 14 0 0 1 2 28h-78a14 14 0 0 1 8-28ZM52 386a15 15 0 0 1 29-6 12 12 0 0 1 18 6 10 10 0 0 1 1 20H47a10 10 0 0 1 5-20Z"
    />
    <path
      className="account-lake-far"
      d="M0 540c50-30 96-130 158-122s88 94 150 58 104-120 168-96 84 70 124 84v180H0z"
    />
    <path className="account-lake-mid" d="M0 606c90-50 150-30 214-14s132-34 208-22 130-26 178-8v92H0z" />
    {trees.map(tree => (
      <path
        key={tree[0]}
        className="account-lake-near"
        style={{ transform: place(tree) }}
        d="M0 0l30 52h-12l20 40h-76l20-40h-12z"
      />
    ))}
    {farShore}
    <path className="account-lake-water" d="M0 644h600v256H0z" />
    <path
      className="account-lake-waves"
      d="M60 690h54M150 676h26M300 700h70M230 736h40M500 748h50M90 760h34M410 770h30"
    />
    <g className="account-lake-boat" style={{ transform: place(boat) }}>
      <path d="M-3-78v74" />
      <path d="M2-78c30 20 40 44 42 66H2z" />
      <path d="M-7-70c-16 20-24 38-26 58h26z" />
      <path d="M-42-4h92l-14 22h-62z" />
    </g>
    <path className="account-lake-near" d="M0 822c110-34 210-16 310-10s200-30 290-6v94H0z" />
    {nearShore}
  </svg>
);
