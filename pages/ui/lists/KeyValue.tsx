import type { ReactNode } from 'react';
import './KeyValue.css';

interface KeyValueProps {
  rows: readonly { label: string; value: ReactNode; tone?: 'ember' | 'danger' | undefined }[];
}

/** The facts of one record. */
export const KeyValue = ({ rows }: KeyValueProps) => (
  <dl className="ui-key-value">
    {rows.map(({ label, value, tone }) => (
      <div key={label}>
        <dt>{label}</dt>
        <dd data-tone={tone}>{value}</dd>
      </div>
    ))}
  </dl>
);
