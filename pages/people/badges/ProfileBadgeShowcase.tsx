import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { ProfileBadge } from './badgeSet.ts';
import { ProfileBadgeArt } from './ProfileBadgeArt.tsx';

/** The badges beside somebody's name. */
export function ProfileBadgeShowcase({ badges }: { badges: readonly ProfileBadge[] }) {
  const { t } = useTranslation('profile');
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are pictures, not fields
    <span className="people-showcase" role="group" aria-label={t('badges.title')}>
      {badges.map(({ id, catalog }) => (
        <ProfileBadgeArt key={id} kind={catalog} />
      ))}
    </span>
  );
}
