import { useLocale } from '#i18n/translation/useTranslation.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { BadgeCatalogEntry } from './badgeSet.ts';
import { badgeText } from './badgeText.ts';
import './ProfileBadgeArt.css';

/** The icons that the catalogue may name; one that this version doesn't know becomes a star. */
const icons: Readonly<Record<string, IconName>> = {
  sparkle: 'sparkle',
  heart: 'heart',
  live: 'live',
  hand: 'hand',
  calendar: 'calendar',
};

interface ProfileBadgeArtProps {
  kind: BadgeCatalogEntry;
  size?: number;
  /** Where several of its kind may stand side by side. */
  name?: string;
  /** Not earned yet. */
  isOpen?: boolean;
  /** Where its name stands beside it. */
  isNamed?: boolean;
}

/** A badge as a seal, in the colour of its style. */
export function ProfileBadgeArt({
  kind,
  size = 28,
  name: ownName,
  isOpen = false,
  isNamed = false,
}: ProfileBadgeArtProps) {
  const locale = useLocale();
  const name = ownName ?? badgeText(kind.name_i18n, locale);
  return (
    <span
      className="people-medal"
      data-style={isOpen ? 'p-line' : kind.style}
      style={{ '--size': `${size}px` }}
      data-tooltip={isNamed ? undefined : name}
      {...(isNamed ? { 'aria-hidden': true } : { role: 'img', 'aria-label': name })}
    >
      <i>
        <Icon name={icons[kind.icon] ?? 'star'} size={Math.round(size * 0.52)} filled />
      </i>
    </span>
  );
}
