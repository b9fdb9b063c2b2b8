import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import {
  DISCOVERY_CATEGORIES,
  type DiscoveryCategory,
  type DiscoveryCommunity,
} from '../../listing/discoveryCommunity.ts';
import './CategoryTiles.css';

const looks = {
  design: { icon: 'palette', tint: 'rose' },
  development: { icon: 'code', tint: 'info' },
  gaming: { icon: 'gameController', tint: 'success' },
  music: { icon: 'musicNotes', tint: 'ember' },
  study: { icon: 'books', tint: 'accent' },
  work: { icon: 'briefcase', tint: 'warning' },
} as const;

interface CategoryTilesProps {
  /** Undefined while nobody can say how many there are of each. */
  communities: readonly DiscoveryCommunity[] | undefined;
  chosen: DiscoveryCategory | undefined;
  onChoose(category: DiscoveryCategory | undefined): void;
}

export function CategoryTiles({ communities, chosen, onChoose }: CategoryTilesProps) {
  const { t } = useTranslation('community');
  return (
    <nav className="communities-categories" aria-label={t('discovery.categories')}>
      {DISCOVERY_CATEGORIES.map(category => {
        const isChosen = category === chosen;
        return (
          <button
            key={category}
            type="button"
            data-tint={looks[category].tint}
            aria-pressed={isChosen}
            onClick={() => onChoose(isChosen ? undefined : category)}
          >
            <i>
              <Icon name={looks[category].icon} size={20} filled={isChosen} />
            </i>
            <span>{t(`discovery.category.${category}`)}</span>
            {communities && <small>{communities.filter(community => community.category === category).length}</small>}
          </button>
        );
      })}
    </nav>
  );
}
