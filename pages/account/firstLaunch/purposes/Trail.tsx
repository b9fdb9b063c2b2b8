import { findFirstLaunchStep } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import { Purposes } from '../wizard/WizardPath.tsx';
import { wizardSteps } from '../wizard/wizardSteps.ts';
import './Trail.css';

/** Where each step lies on the way up, in hundredths of the picture. */
const stations = [
  ['appearance', 17, 89],
  ['audio-video', 66, 80.5],
  ['desktop', 24, 71],
  ['notifications', 64, 62.5],
  ['privacy', 34, 52.5],
  ['ready', 76, 40.5],
] as const;

/** The steps to come, as a way from the shore to the top of the hill. */
export function Trail() {
  const { t } = useTranslation('firstLaunch');
  const { setup, plan } = useFirstLaunchSetup();
  return (
    <section className="account-trail" aria-label={t('personalize.planPreviewTitle')}>
      <header>
        <h2>{t('personalize.planPreviewTitle')}</h2>
        <p>{setup.purposeIds.length ? <Purposes /> : t('personalize.noSelection')}</p>
      </header>
      <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
        <path d="M12 101C12 96 11 92 17 89S60 88 66 80.5 27 80 24 71s36-2 40-8.5S32 60 34 52.5 74 52 76 40.5" />
      </svg>
      <ol>
        {stations
          .filter(([id]) => plan.includedStepIds.includes(id))
          .map(([id, x, y]) => (
            <li key={id} data-turned={x > 50} data-end={id === 'ready'} style={{ left: `${x}%`, top: `${y}%` }}>
              <Icon name={id === 'ready' ? 'flag' : wizardSteps[id].icon} filled />
              <b>{t(findFirstLaunchStep(id).labelKey)}</b>
            </li>
          ))}
      </ol>
    </section>
  );
}
