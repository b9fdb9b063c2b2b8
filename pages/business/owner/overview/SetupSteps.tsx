import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { type OwnerSectionKey, ownerSections } from '../ownerSections.ts';
import { type TeamRole, teamRoles } from '../teamRoles.ts';
import './SetupSteps.css';

const steps = ['profile', 'domain', 'product', 'team'] as const;
type Step = (typeof steps)[number];

/** Whose address on the web it is, the service finds out by itself. */
const ways: Partial<Record<Step, OwnerSectionKey>> = { profile: 'presentation', product: 'products', team: 'team' };

interface SetupStepsProps {
  organizationId: string;
  role: TeamRole;
  done: Readonly<Record<Step, boolean>>;
}

/** What makes a new business ready, with the way to what the person can do for it. Nothing is there once all is done. */
export function SetupSteps({ organizationId, role, done }: SetupStepsProps) {
  const { t } = useTranslation('businessOwner');
  const { t: tCommon } = useTranslation('common');
  const { navigation, features } = useShell();
  const changeable = features
    .entriesOf(ownerSections)
    .filter(({ roles = teamRoles, editors = roles }) => roles.includes(role) && editors.includes(role))
    .map(({ key }) => key);
  const progress = { count: steps.filter(step => done[step]).length, total: steps.length };
  if (progress.count === progress.total) return null;

  function findWay(step: Step): (() => void) | undefined {
    const section = done[step] ? undefined : ways[step];
    if (!section || !changeable.includes(section)) return undefined;
    return () => void navigation.open({ view: 'businessOwner', organizationId, section });
  }
  return (
    <section className="business-owner-setup" aria-label={t('overview.setup')}>
      <GroupHeading count={`${progress.count} / ${progress.total}`}>{t('overview.setup')}</GroupHeading>
      <Progress value={progress.count} max={progress.total} label={t('overview.setup')} />
      <ul>
        {steps.map(step => {
          const go = findWay(step);
          return (
            <li key={step} data-done={done[step]}>
              {done[step] ? (
                <Icon name="checkCircle" size={18} filled title={tCommon('action.done')} />
              ) : (
                <span className="business-owner-open-step" />
              )}
              {go ? (
                <button type="button" onClick={go}>
                  {t(`overview.step.${step}`)}
                </button>
              ) : (
                <span>{t(`overview.step.${step}`)}</span>
              )}
            </li>
          );
        })}
      </ul>
    </section>
  );
}
