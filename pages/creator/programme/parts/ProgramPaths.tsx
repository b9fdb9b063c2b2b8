/*
 * Shows the follower path and the member path side by side, with a notice above them if something
 * else stands in the way. The numbers and isMet are taken from the eligibility as they are.
 * Nothing is counted here, so onRefresh is the way to newer ones.
 */
import { use } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Progress } from '#ui/data/Progress.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import type { PathProgress, PublisherEligibility } from '../programRecords.ts';
import './ProgramPaths.css';

interface ProgramPathsProps {
  eligibility: PublisherEligibility;
  onRefresh(): void;
}

/** The two ways into the program, and how far somebody is on each. */
export function ProgramPaths({ eligibility, onRefresh }: ProgramPathsProps) {
  const { t } = useTranslation('publisher');
  const { followers, members, communityName, hasLiveBan, isAccountActive, evaluatedAt } = eligibility;
  // At most one notice shows, and a live ban goes before an inactive account. With neither, this
  // is false and the notice is left out.
  const barrier = hasLiveBan ? t('apply.liveBan') : !isAccountActive && t('apply.accountInactive');
  // Without evaluatedAt the hint about the last check is left out. Without communityName the
  // member path changes both its title and its advice, to the ones for a first community.
  return (
    <section aria-label={t('apply.pathsTitle')}>
      <GroupHeading
        hint={evaluatedAt ? t('apply.lastCheck', { time: dateTimeService.formatMessageTime(evaluatedAt) }) : undefined}
        action={<IconButton icon="refresh" label={t('apply.refresh')} onClick={onRefresh} />}
      >
        {t('apply.pathsTitle')}
      </GroupHeading>
      {barrier && (
        <Notice tone="warning" icon="warning">
          {barrier}
        </Notice>
      )}
      <div className="creator-program-paths">
        <PathCard title={t('apply.followerPath')} advice={t('apply.growFollowers')} progress={followers} />
        <span>{t('apply.or')}</span>
        <PathCard
          title={communityName ? t('apply.communityPathNamed', { name: communityName }) : t('apply.communityPath')}
          advice={t(communityName ? 'apply.growCommunity' : 'apply.growFirstCommunity')}
          progress={members}
        />
      </div>
    </section>
  );
}

interface PathCardProps {
  title: string;
  /** What helps, as long as something is missing. */
  advice: string;
  /**
   * isMet comes along with the two numbers and isn't worked out from them here.
   */
  progress: PathProgress;
}

/**
 * Lets isMet decide on the tag and the closing line, while the numbers fill the bar.
 */
function PathCard({ title, advice, progress: { reached, required, isMet } }: PathCardProps) {
  const { t, locale } = useTranslation('publisher');
  // The bar gets limited values and the text the real ones: 164 of 100 reads as 164 but fills the
  // bar at 100 of 100. A required of 0 gives a max of 1, so the bar's range is never empty. With
  // 38 of 50 unmet, the last line counts 50 - 38 = 12 and adds the advice.
  return (
    <section aria-label={title}>
      <h4 aria-level={4 - use(HeadingLift)}>{title}</h4>
      <p>
        <b>{writeNumber(reached, locale)}</b> / {writeNumber(required, locale)}
        {isMet && <Tag tone="success">{t('apply.trackMet')}</Tag>}
      </p>
      <Progress label={title} value={Math.min(reached, required)} max={Math.max(required, 1)} />
      <small>
        {isMet ? t('apply.trackOpen') : `${t('apply.trackRemaining', { count: required - reached })} ${advice}`}
      </small>
    </section>
  );
}
