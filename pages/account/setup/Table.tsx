import { Children, type ReactNode } from 'react';
import type { CastMember } from './cast.ts';

const seat = 112;
const bowls = [60, 540];
/** Four take the whole table. */
const mostWithBowls = 3;

/** Whoever sits at it looks over its edge. */
export function Table({ isLaid, children }: { isLaid: boolean; children: ReactNode }) {
  const guests = Children.toArray(children);
  const gap = Math.min(140, 560 / guests.length);
  return (
    <>
      {guests.map((guest, index) => (
        <foreignObject
          // biome-ignore lint/suspicious/noArrayIndexKey: a seat is its place in the row
          key={index}
          x={300 + (index - (guests.length - 1) / 2) * gap - seat / 2}
          y={748}
          width={seat}
          height={seat}
        >
          {guest}
        </foreignObject>
      ))}
      <TableTop bowls={isLaid && guests.length <= mostWithBowls ? bowls : []} />
      {isLaid && <Lanterns />}
    </>
  );
}

interface TableTopProps {
  bowls: readonly number[];
  /** A lamp among them. */
  isLit?: boolean;
  /** How much lower it stands than usual. */
  drop?: number;
}

export const TableTop = ({ bowls, isLit, drop = 0 }: TableTopProps) => (
  <g transform={`translate(0 ${drop})`}>
    <path className="account-lake-wood" d="M-10 842h620v22H-10z" />
    <path className="account-lake-posts" d="M-10 864h620v140H-10z" />
    {bowls.map(x => (
      <g key={x} className="account-lake-bowl" transform={`translate(${x} 822)`}>
        <path d="M-26 0h52a26 22 0 0 1-52 0z" />
        <path d="M-22-2h44v4h-44z" />
        <path d="M-8-10c-5-8 5-10 0-19M7-10c-5-8 5-10 0-19" />
      </g>
    ))}
    {isLit && (
      <g className="account-lake-lamp">
        <circle cx="300" cy="822" r="34" />
        <path d="M289 808h22l4 28h-30z" />
        <path d="M292 802h16v6h-16zM285 836h30v5h-30z" />
      </g>
    )}
  </g>
);

interface GuestProps {
  of: CastMember;
  x: number;
  y: number;
  size: number;
}

/** Somebody who looks over the table's edge. Its parts are measured by the face, shoulders reach beyond it. */
export const Guest = ({ of: { face }, x, y, size }: GuestProps) => (
  <image
    className="account-lake-guest"
    href={face}
    x={x - (size * 4) / 56}
    y={y - (size * 3.5) / 56}
    width={(size * 64) / 56}
    height={(size * 66) / 56}
  />
);

const lights = [
  [54, 459],
  [124, 479],
  [196, 473],
  [262, 453],
  [330, 429],
  [404, 415],
  [474, 417],
  [544, 431],
] as const;

export const Lanterns = () => (
  <g className="account-lake-lanterns">
    <path d="M-10 420c90 70 200 70 310 10s220-40 310 10" />
    {lights.map(([x, y]) => (
      <g key={x} transform={`translate(${x} ${y})`}>
        <circle cy="9" r="20" />
        <path d="M-9 0h18l-3 19h-12z" />
      </g>
    ))}
  </g>
);
