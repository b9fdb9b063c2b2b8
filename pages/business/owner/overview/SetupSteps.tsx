import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Progress } from '#ui/data/Progress.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import type { OwnerSectionKey } from '../ownerSections.ts';
import { StepList } from '../StepList.tsx';
import type { TeamRole } from '../teamRoles.ts';
import { useSectionWays } from '../useSectionWays.ts';

const steps = ['profile', 'domain', 'product', 'team'] as const;
type Step = (typeof steps)[number];

/** Whose address on the web it is, the service finds out by itself once the business names it. */
const ways: Record<Step, OwnerSectionKey> = {
  profile: 'presentation',
  domain: 'settings',
  product: 'products',
  team: 'team',
};

interface SetupStepsProps {
  organizationId: string;
  role: TeamRole | undefined;
  /** Undefined is what the person may not know. */
  done: Readonly<Record<Step, boolean | undefined>>;
}

/** What makes a new business ready, with the way to what the person can do for it. Nothing is there once all is done. */
export function SetupSteps({ organizationId, role, done }: SetupStepsProps) {
  const { t } = useTranslation('businessOwner');
  const wayTo = useSectionWays(organizationId, role);
  const known = steps.filter(step => done[step] !== undefined);
  const progress = { count: known.filter(step => done[step]).length, total: known.length };
  if (progress.count === progress.total) return null;
  return (
    <section aria-label={t('overview.setup')}>
      <GroupHeading count={`${progress.count} / ${progress.total}`}>{t('overview.setup')}</GroupHeading>
      <Progress value={progress.count} max={progress.total} label={t('overview.setup')} />
      <StepList
        steps={known.map(step => ({
          key: step,
          label: t(`overview.step.${step}`),
          isDone: done[step] === true,
          go: done[step] ? undefined : wayTo(ways[step]),
        }))}
      />
    </section>
  );
}
