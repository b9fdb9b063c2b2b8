import { Children, type ReactNode } from 'react';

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
      <path className="account-lake-wood" d="M-10 842h620v22H-10z" />
      <path className="account-lake-posts" d="M-10 864h620v80H-10z" />
      {isLaid &&
        guests.length <= mostWithBowls &&
        bowls.map(x => (
          <g key={x} className="account-onboarding-bowl" transform={`translate(${x} 822)`}>
            <path d="M-26 0h52a26 22 0 0 1-52 0z" />
            <path d="M-22-2h44v4h-44z" />
          </g>
        ))}
    </>
  );
}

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
  <svg
    className="account-lake account-onboarding-lanterns"
    viewBox="0 0 600 900"
    preserveAspectRatio="xMidYMax slice"
    aria-hidden="true"
  >
    <path d="M-10 420c90 70 200 70 310 10s220-40 310 10" />
    {lights.map(([x, y]) => (
      <g key={x} transform={`translate(${x} ${y})`}>
        <circle cy="9" r="20" />
        <path d="M-9 0h18l-3 19h-12z" />
      </g>
    ))}
  </svg>
);
