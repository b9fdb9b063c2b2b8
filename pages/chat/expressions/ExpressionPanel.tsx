import type { ReactNode } from 'react';
import { Notice } from '#ui/notices/Notice.tsx';
import type { Outcome } from './useOutcome.ts';
import './ExpressionPanel.css';

/** Where a community's emojis or stickers are looked after. Whoever opens it writes the heading above. */
export const ExpressionPanel = ({ children }: { children: ReactNode }) => (
  <div className="chat-expressions">{children}</div>
);

interface ExpressionFormProps {
  title: string;
  hint: string;
  action: ReactNode;
  children: ReactNode;
}

export const ExpressionForm = ({ title, hint, action, children }: ExpressionFormProps) => (
  <fieldset className="chat-expression-form" aria-label={title}>
    <div>
      <h3>{title}</h3>
      <p>{hint}</p>
    </div>
    {action}
    <div>{children}</div>
  </fieldset>
);

export const OutcomeNotice = ({ outcome }: { outcome: Outcome | undefined }) =>
  outcome && (
    <Notice tone={outcome.isFailure ? 'danger' : 'success'} icon={outcome.isFailure ? 'warning' : 'checkCircle'}>
      {outcome.text}
    </Notice>
  );
