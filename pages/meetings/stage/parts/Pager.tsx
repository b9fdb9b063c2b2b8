import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { Pages } from './usePages.ts';

/** Leads to those who have no place on screen. Nothing where everybody has. */
export function Pager({ pages: { page, count, turn } }: { pages: Pages }) {
  const { t } = useTranslation('meetings');
  if (count === 1) return null;
  return (
    <div className="meetings-pager">
      <IconButton
        icon="chevronLeft"
        size="s"
        label={t('stage.previousPage')}
        disabled={page === 0}
        onClick={() => turn(-1)}
      />
      <span role="status">{t('stage.page', { page: page + 1, count })}</span>
      <IconButton
        icon="chevronRight"
        size="s"
        label={t('stage.nextPage')}
        disabled={page === count - 1}
        onClick={() => turn(1)}
      />
    </div>
  );
}
