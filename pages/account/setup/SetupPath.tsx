/*
 * Draws the column beside the setup: brand and caption on top, the list of steps in the middle,
 * and whatever the caller passes in at the foot. It holds no state; the caller works out each
 * step's state.
 */
import type { ReactNode } from 'react';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import './SetupPath.css';

export interface SetupStep {
  id: string;
  icon: IconName;
  label: string;
  hint: string;
  /**
   * A done step trades its icon for a check, and the current one has its icon filled and is
   * announced as the current step. Skipped and upcoming steps differ only in data-state.
   */
  state: 'done' | 'current' | 'skipped' | 'upcoming';
}

interface SetupPathProps {
  label: string;
  caption: string;
  intro?: ReactNode;
  steps: readonly SetupStep[];
  /** Stands at the column's foot. */
  children: ReactNode;
}

/** How far one is. Its entries are no buttons: the way goes step by step. */
export const SetupPath = ({ label, caption, intro, steps, children }: SetupPathProps) => (
  <div className="account-setup-path">
    <header>
      <BrandMark size={30} />
      <p>
        <b>Corvela</b>
        <small>{caption}</small>
      </p>
      {intro}
    </header>
    <PathNav label={label} next="page">
      {steps.map(({ id, icon, label, hint, state }) => (
        <div key={id} className="ui-path" data-state={state} aria-current={state === 'current' ? 'step' : undefined}>
          <Icon name={state === 'done' ? 'check' : icon} size={17} filled={state === 'current'} />
          <span>
            <b>{label}</b>
            <small>{hint}</small>
          </span>
        </div>
      ))}
    </PathNav>
    {children}
  </div>
);
