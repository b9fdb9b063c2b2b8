import './Stats.css';

interface StatsProps {
  /** The values as they are to be read. */
  rows: readonly { label: string; value: string | number }[];
}

/** The numbers above a table: one strip, not cards. */
export const Stats = ({ rows }: StatsProps) => (
  <dl className="ui-stats">
    {rows.map(({ label, value }) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd>{value}</dd>
      </div>
    ))}
  </dl>
);
