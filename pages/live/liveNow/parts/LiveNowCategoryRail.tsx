import type { LiveNowCategory } from '#creator/directory/liveNowRecords.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import { LIVE_NOW_CATEGORY_IDS } from '../../shares/liveScreenShareLiveness.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import './LiveNowCategoryRail.css';

type CategoryId = (typeof LIVE_NOW_CATEGORY_IDS)[number];

const icons: Readonly<Record<CategoryId, IconName>> = {
  popular: 'fire',
  communities: 'usersThree',
  game: 'gameController',
  chat: 'chatsCircle',
  education: 'graduationCap',
  watch_together: 'popcorn',
  other: 'sparkle',
};

interface LiveNowCategoryRailProps {
  categories: readonly LiveNowCategory[];
  chosen: string;
  onChoose(id: CategoryId): void;
}

/** What people can narrow the streams to, with how many there are. */
export function LiveNowCategoryRail({ categories, chosen, onChoose }: LiveNowCategoryRailProps) {
  const { t, locale } = liveNowText.useTexts();
  const counts = new Map(categories.map(({ id, count }) => [id, count]));
  const shown = LIVE_NOW_CATEGORY_IDS.filter(id => counts.has(id));
  if (!shown.length) return null;
  return (
    <HorizontalMediaRail
      className="live-now-categories"
      role="group"
      label={t('categories')}
      leftLabel={t('home.categoriesPrevious')}
      rightLabel={t('home.categoriesNext')}
    >
      {shown.map(id => {
        const category = t(`category.${id}`);
        const count = counts.get(id)!;
        return (
          <button
            key={id}
            type="button"
            aria-pressed={id === chosen}
            aria-label={t('home.categoryAria', { category, count })}
            onClick={() => onChoose(id)}
          >
            <Icon name={icons[id]} size={24} filled={id === chosen} />
            <span>{category}</span>
            <small>{writeNumber(count, locale)}</small>
          </button>
        );
      })}
    </HorizontalMediaRail>
  );
}
