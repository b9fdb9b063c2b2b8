import { useEffect, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { lookAt } from '#ui/layout/lookAt.ts';
import { BadgesToEarn } from './BadgesToEarn.tsx';
import { badgeAwardLine } from './badgeAwardLine.ts';
import { findNextGoal, type RewardProgressItem } from './badgeProgress.ts';
import type { ProfileBadgeSet } from './badgeSet.ts';
import { badgeText } from './badgeText.ts';
import { GoalBar } from './GoalBar.tsx';
import { ProfileBadgeArt } from './ProfileBadgeArt.tsx';
import './ProfileBadgeGallery.css';

const loadDialog = async () => (await import('./editing/BadgesDialog.tsx')).BadgesDialog;

interface ProfileBadgeGalleryProps {
  badges: ProfileBadgeSet;
  /** The owner's, towards those that they don't have yet. */
  progress: readonly RewardProgressItem[];
  /** The viewer came for them. */
  isSought: boolean;
  onChanged(badges: ProfileBadgeSet): void;
}

/** All of somebody's badges. Those who have none yet see what they could earn. */
export function ProfileBadgeGallery({ badges, progress, isSought, onChanged }: ProfileBadgeGalleryProps) {
  const { t, locale } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { dialogs } = useShell();
  const shelf = useRef<HTMLElement>(null);
  useEffect(() => {
    if (isSought) lookAt(shelf.current);
  }, [isSought]);
  const { own, showBadges, badges: earned, available } = badges;
  const goal = own ? findNextGoal(progress) : undefined;
  if (!earned.length) {
    return own && available.length > 0 && <BadgesToEarn ref={shelf} kinds={available} progress={progress} />;
  }
  const edit = () =>
    dialogs.open(loadDialog, {
      first: badges,
      onChange: onChanged,
    });
  return (
    <section ref={shelf} tabIndex={-1}>
      <header>
        <h2>
          {t('badges.title')} <small>{earned.length}</small>
        </h2>
        {own && (
          <Button kind="quiet" size="s" aria-label={t('badges.edit')} onClick={edit}>
            {tCommon('action.edit')}
          </Button>
        )}
      </header>
      <ul className="people-shelf">
        {earned.map(badge => (
          <li
            key={badge.id}
            data-hidden={!(badge.visible && showBadges)}
            data-tooltip={badgeText(badge.catalog.description_i18n, locale)}
          >
            <ProfileBadgeArt kind={badge.catalog} size={56} isNamed />
            {badgeText(badge.catalog.name_i18n, locale)}
            <small>{badgeAwardLine(badge, locale)}</small>
          </li>
        ))}
      </ul>
      {goal && <GoalBar progress={goal} />}
    </section>
  );
}
