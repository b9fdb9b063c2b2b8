import { findFirstLaunchStep } from '#core/settings/firstLaunchPlan.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { useFirstLaunchSetup } from '../wizard/useFirstLaunchSetup.ts';
import { wizardSteps } from '../wizard/wizardSteps.ts';
import type { Fact } from './summary.ts';

const reviews = {
  appearance: 'ready.reviewAppearance',
  'audio-video': 'ready.reviewAudio',
  desktop: 'ready.reviewDesktop',
  notifications: 'ready.reviewNotifications',
  privacy: 'ready.reviewPrivacy',
} as const;

interface ReadySectionViewProps {
  id: keyof typeof reviews;
  facts: readonly Fact[];
}

/** What was chosen in one part of the setup, and the way back to it. */
export function ReadySectionView({ id, facts }: ReadySectionViewProps) {
  const { t } = useTranslation('firstLaunch');
  const { change } = useFirstLaunchSetup();
  const isBroken = facts.some(({ tone }) => tone === 'broken');
  return (
    <li className="ui-voiced">
      <Icon name={wizardSteps[id].icon} size={18} />
      <p>
        <b>{t(findFirstLaunchStep(id).labelKey)}</b>
        {facts.map(({ text, tone }) => (
          <span key={text} data-tone={tone}>
            {text}
          </span>
        ))}
      </p>
      <Quiet shown={isBroken}>
        <Button kind="quiet" size="s" aria-label={t(reviews[id])} onClick={() => void change({ currentStep: id })}>
          {t(isBroken ? 'ready.fix' : 'ready.review')}
        </Button>
      </Quiet>
    </li>
  );
}
