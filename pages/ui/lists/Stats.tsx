import type { ReactNode } from 'react';
import './Stats.css';

interface StatsProps {
  /** The values as they are to be read. */
  rows: readonly { label: string; value: ReactNode }[];
}

/** Letters: more of them are words, which need not be as large as numbers. */
const longest = 20;

/** The numbers above a table: one strip, not cards. */
export const Stats = ({ rows }: StatsProps) => (
  <dl className="ui-stats">
    {rows.map(({ label, value }) => {
      const words = typeof value === 'string' && value.length > longest ? value : undefined;
      return (
        <div key={label}>
          <dt>{label}</dt>
          <dd data-long={words && true} title={words}>
            {value}
          </dd>
        </div>
      );
    })}
  </dl>
);
