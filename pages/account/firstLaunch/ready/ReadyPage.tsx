import { findFirstLaunchStep } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import { wizardSteps } from '../wizard/wizardSteps.ts';
import type { Fact, SummarizedStep } from './summary.ts';
import { useSummary } from './useSummary.ts';
import './ReadyPage.css';

const steps: readonly SummarizedStep[] = ['appearance', 'audio-video', 'desktop', 'notifications', 'privacy'];

const reviews = {
  appearance: 'ready.reviewAppearance',
  'audio-video': 'ready.reviewAudio',
  desktop: 'ready.reviewDesktop',
  notifications: 'ready.reviewNotifications',
  privacy: 'ready.reviewPrivacy',
} as const;

/** One line for each part of the setup, and a way back to it. */
export function ReadyPage() {
  const { t } = useTranslation('firstLaunch');
  const { setup, plan, change } = useFirstLaunchSetup();
  const summary = useSummary();
  const omitted = steps.filter(id => plan.omittedOptionalStepIds.includes(id));
  const nameOf = (id: SummarizedStep) => t(findFirstLaunchStep(id).labelKey);
  return (
    <>
      <ul className="account-ready" aria-label={t('ready.setupHealth')}>
        {steps
          .filter(id => plan.includedStepIds.includes(id))
          .map(id => {
            const facts = setup.skippedStepIds.includes(id) ? [{ text: t('ready.status.skipped') }] : summary[id];
            const isBroken = facts.some(({ tone }: Fact) => tone === 'broken');
            return (
              <li key={id} className="ui-voiced">
                <Icon name={wizardSteps[id].icon} size={18} />
                <p>
                  <b>{nameOf(id)}</b>
                  {facts.map(({ text, tone }: Fact) => (
                    <span key={text} data-tone={tone}>
                      {text}
                    </span>
                  ))}
                </p>
                <Quiet shown={isBroken}>
                  <Button
                    kind="quiet"
                    size="s"
                    aria-label={t(reviews[id])}
                    onClick={() => void change({ currentStep: id })}
                  >
                    {t(isBroken ? 'ready.fix' : 'ready.review')}
                  </Button>
                </Quiet>
              </li>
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
