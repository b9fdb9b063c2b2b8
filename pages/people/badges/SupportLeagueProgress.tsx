import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { rewardRuleLabel } from '../records/rewardCopy.ts';
import { BadgesToEarn } from './BadgesToEarn.tsx';
import { badgeOfRule, badgeProgressService, type RewardProgressItem } from './badgeProgress.ts';
import type { BadgeKind } from './badgeSet.ts';
import { GoalBar } from './GoalBar.tsx';

/** What the person can still win, and what else is counted for them. */
export function SupportLeagueProgress({ kinds }: { kinds: readonly BadgeKind[] }) {
  const { t } = useTranslation('profile');
  const { userId } = useShell();
  const progress = useLoaded(userId, badgeProgressService.read);
  const isOpen = ({ rule }: RewardProgressItem) => kinds.some(kind => kind.badge_code === badgeOfRule(rule));
  return (
    <>
      <WhenLoaded loaded={progress}>
        {items =>
          items.length ? <OtherGoals items={items.filter(item => !isOpen(item))} /> : <p>{t('progress.none')}</p>
        }
      </WhenLoaded>
      {kinds.length > 0 && progress.state !== 'waiting' && (
        <BadgesToEarn kinds={kinds} progress={progress.state === 'there' ? progress.data : []} />
      )}
    </>
  );
}

/** Such as a place in the league, which can be won again each month. */
function OtherGoals({ items }: { items: readonly RewardProgressItem[] }) {
  const { t, locale } = useTranslation('profile');
  if (!items.length) return null;
  const rules = [...new Set(items.map(({ rule }) => rule))];
  return (
    <section>
      <h2>{t('progress.title')}</h2>
      <ul>
        {rules.map(rule => (
          <li key={rule}>
            <div>
              <b>{rule === 'support_league' ? t('progress.league') : rewardRuleLabel(rule, locale)}</b>
              {items
                .filter(item => item.rule === rule)
                .map(item => (
                  <GoalBar key={item.metric} progress={item} />
                ))}
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}
