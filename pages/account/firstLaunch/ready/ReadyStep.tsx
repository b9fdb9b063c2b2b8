import { findFirstLaunchStep } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { WithAccount } from '../privacy/AccountShell.tsx';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import { PrivacyRow } from './PrivacyRow.tsx';
import { ReadySectionView } from './ReadySectionView.tsx';
import { useSummary } from './useSummary.ts';
import './ReadyStep.css';

const steps = ['appearance', 'audio-video', 'desktop', 'notifications', 'privacy'] as const;

/** One line for each part of the setup, and a way back to it. */
export function ReadyStep() {
  const { t } = useTranslation('firstLaunch');
  const { setup, plan, change } = useFirstLaunchSetup();
  const summary = useSummary();
  const omitted = steps.filter(id => plan.omittedOptionalStepIds.includes(id));
  const nameOf = (id: (typeof steps)[number]) => t(findFirstLaunchStep(id).labelKey);
  return (
    <>
      <ul className="account-ready" aria-label={t('ready.setupHealth')}>
        {steps
          .filter(id => plan.includedStepIds.includes(id))
          .map(id => {
            if (setup.skippedStepIds.includes(id)) {
              return <ReadySectionView key={id} id={id} facts={[{ text: t('ready.status.skipped') }]} />;
            }
            if (id !== 'privacy') return <ReadySectionView key={id} id={id} facts={summary[id]} />;
            return (
              <WithAccount key={id} otherwise={null}>
                <PrivacyRow />
              </WithAccount>
            );
          })}
      </ul>
      {omitted.length > 0 && (
        <section className="account-ready-more">
          <h2>{t('ready.otherAreas')}</h2>
          <p>{omitted.map(nameOf).join(' · ')}</p>
          <Button size="s" onClick={() => void change({ reviewAllSetup: true })}>
            {t('ready.reviewAllOptions')}
          </Button>
        </section>
      )}
      <p className="account-setup-note">{t('ready.changeLater')}</p>
    </>
  );
}
