/*
 * Draws three fixed lists of texts. It takes no props and loads nothing, so it stands beside the
 * article even while the program is still loading or has failed to load.
 */
import { use } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import './ProgramFacts.css';

/** What people get of the program, how they get in, and what holds there. */
export function ProgramFacts() {
  const { t } = useTranslation('publisher');
  // The constant lists keep each key as a literal type instead of a plain string. The same key
  // identifies the list item for React, so it may appear only once in a list.
  const gains = ['apply.afterDiscovery', 'apply.afterFollow', 'apply.afterPlan'] as const;
  // Drawn as a numbered list, so the position here is the number that people read.
  const steps = ['apply.processStep1', 'apply.processStep2', 'apply.processStep3', 'apply.processStep4'] as const;
  const rules = ['apply.rulesActive', 'apply.rulesOwner', 'apply.rulesNoMerge', 'apply.rulesSafety'] as const;
  // Under the page's HeadingLift of 1 these h3 report level 3 - 1 = 2, the same as the heading of
  // the standing.
  return (
    <aside className="creator-program-facts" aria-label={t('apply.asideLabel')}>
      <section>
        <h3 aria-level={3 - use(HeadingLift)}>{t('apply.afterTitle')}</h3>
        <ul>
          {gains.map(key => (
            <li key={key}>
              <Icon name="check" size={16} />
              {t(key)}
            </li>
          ))}
        </ul>
      </section>
      <section>
        <h3 aria-level={3 - use(HeadingLift)}>{t('apply.processTitle')}</h3>
        <ol>
          {steps.map(key => (
            <li key={key}>{t(key)}</li>
          ))}
        </ol>
      </section>
      <section>
        <h3 aria-level={3 - use(HeadingLift)}>{t('apply.rulesTitle')}</h3>
        <ul>
          {rules.map(key => (
            <li key={key}>{t(key)}</li>
          ))}
        </ul>
      </section>
    </aside>
  );
}
