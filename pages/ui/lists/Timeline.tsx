import type { ReactNode } from 'react';
import './Timeline.css';

interface TimelineProps {
  /** In the order in which they show, mostly the newest first. */
  rows: readonly { id: string; title: ReactNode; text?: ReactNode; detail?: ReactNode }[];
}

/** What happened to a record, by whom and when. */
export const Timeline = ({ rows }: TimelineProps) => (
  <ol className="ui-timeline">
    {rows.map(({ id, title, text, detail }) => (
      <li key={id}>
        <strong>{title}</strong>
        {text && <div>{text}</div>}
        {detail && <small>{detail}</small>}
      </li>
    ))}
  </ol>
);
