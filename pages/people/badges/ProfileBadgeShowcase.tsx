import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { nameBadge } from './badgeAwardLine.ts';
import type { ProfileBadge } from './badgeSet.ts';
import { ProfileBadgeArt } from './ProfileBadgeArt.tsx';

/** The badges beside somebody's name. */
export function ProfileBadgeShowcase({ badges }: { badges: readonly ProfileBadge[] }) {
  const { t, locale } = useTranslation('profile');
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are pictures, not fields
    <span className="people-showcase" role="group" aria-label={t('badges.title')}>
      {badges.map(badge => (
        <ProfileBadgeArt key={badge.id} kind={badge.catalog} name={nameBadge(badge, locale)} />
      ))}
    </span>
  );
}
