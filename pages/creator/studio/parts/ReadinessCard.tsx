import { use } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import '../../league/LeagueCards.css';
import './ReadinessCard.css';

interface ReadinessCardProps {
  title: string;
  rows: readonly { readonly label: string; readonly state: string; readonly isDone: boolean }[];
  /** Whether a bar shows how many of them are done. */
  hasBar?: boolean;
  /** Leads to where it is settled. */
  verb: string;
  onAct(): void;
}

/** How far something is, line by line. */
export const ReadinessCard = ({ title, rows, hasBar = false, verb, onAct }: ReadinessCardProps) => (
  <section className="creator-league-card" aria-label={title}>
    <h3 aria-level={3 - use(HeadingLift)}>{title}</h3>
    {hasBar && <Progress label={title} max={rows.length} value={rows.filter(({ isDone }) => isDone).length} />}
    <ul className="creator-readiness">
      {rows.map(({ label, state, isDone }) => (
        <li key={label} data-done={isDone}>
          <Icon name={isDone ? 'checkCircle' : 'minus'} size={16} />
          {label}
          <small>{state}</small>
        </li>
      ))}
    </ul>
    <Button kind="quiet" size="s" onClick={onAct}>
      {verb}
    </Button>
  </section>
);
