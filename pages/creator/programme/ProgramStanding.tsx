/*
 * Draws one banner for a stage, with icon and tone from a table and the title from a key named
 * after the stage. The stage 'new' has nothing to report and draws nothing. A button, if there is
 * one, comes from the caller.
 */
import type { ReactNode } from 'react';
import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import type { ProgramStage } from './ownProgram.ts';
import type { PublisherProgramState } from './programRecords.ts';
import './ProgramStanding.css';

interface ProgramStandingProps {
  stage: ProgramStage;
  state: PublisherProgramState | null;
  /** Whether the person reaches what it takes. */
  mayApply?: boolean;
  /** What they can do now. */
  action?: ReactNode;
}

/**
 * Leaving out 'new' makes the type checker ask for a look for each other stage, so one added to
 * ProgramStage can't be forgotten here.
 */
const looks: Record<Exclude<ProgramStage, 'new'>, readonly [icon: IconName, tone: string]> = {
  review: ['clock', 'accent'],
  action: ['chatCircleDots', 'ember'],
  closed: ['info', 'neutral'],
  approved: ['check', 'accent'],
  member: ['check', 'accent'],
  banned: ['warning', 'danger'],
  suspended: ['warning', 'danger'],
  revoked: ['warning', 'danger'],
};

/** What became of an application or a place in the program, and why. */
export function ProgramStanding({ stage, state, mayApply = false, action }: ProgramStandingProps) {
  const { t } = useTranslation('publisher');
  // Narrows the stage to the keys of looks, so it has to come before the lookup. Calling
  // use(HeadingLift) after this return is fine, because use, unlike other hooks, may be called
  // conditionally.
  if (stage === 'new') return null;
  const [icon, tone] = looks[stage];
  const canTryAgain = stage === 'closed' && mayApply;
  // A reason that came with the state goes before the general texts. Without one, somebody at
  // 'closed' who is eligible reads that they can try again.
  const text = state?.reason ?? (canTryAgain ? t('apply.closed.again') : t(`apply.${stage}.text`));
  return (
    <section className="creator-program-standing" data-tone={tone} role="status">
      <Icon name={icon} size={22} filled />
      <div>
        <h3 aria-level={3 - use(HeadingLift)}>{t(`apply.${stage}.title`)}</h3>
        <p>{text}</p>
      </div>
      {action}
    </section>
  );
}
