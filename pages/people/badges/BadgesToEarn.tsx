import type { Ref } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { badgeOfRule, type RewardProgressItem } from './badgeProgress.ts';
import type { BadgeCatalogEntry } from './badgeSet.ts';
import './BadgesToEarn.css';
import { badgeText } from './badgeText.ts';
import { GoalBar } from './GoalBar.tsx';
import { ProfileBadgeArt } from './ProfileBadgeArt.tsx';

interface BadgesToEarnProps {
  kinds: readonly BadgeCatalogEntry[];
  progress: readonly RewardProgressItem[];
  ref?: Ref<HTMLElement>;
}

/** What one can still win, how, and how far one is. */
export function BadgesToEarn({ kinds, progress, ref }: BadgesToEarnProps) {
  const { t, locale } = useTranslation('profile');
  return (
    <section ref={ref} tabIndex={-1}>
      <h2>{t('badges.toEarn')}</h2>
      <ul className="people-goals">
        {kinds.map(kind => (
          <li key={kind.badge_code}>
            <ProfileBadgeArt kind={kind} size={40} isOpen isNamed />
            <div>
              <b>{badgeText(kind.name_i18n, locale)}</b>
              <small>{badgeText(kind.earn_i18n, locale)}</small>
              {progress
                .filter(({ rule }) => badgeOfRule(rule) === kind.badge_code)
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
