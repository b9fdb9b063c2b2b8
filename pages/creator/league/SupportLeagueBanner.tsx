import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { openSupportLeague } from './openSupportLeague.ts';
import './SupportLeagueBanner.css';

/** The way to the league, for those who look at who is live. */
export function SupportLeagueBanner() {
  const { t, locale } = useTranslation('publisher');
  return (
    <ListRow
      className="creator-league-way"
      start={<Icon name="badge" size={20} />}
      title={t('league.title')}
      detail={t('league.summary')}
      end={<Icon name="externalLink" size={16} />}
      onClick={() => openSupportLeague(locale)}
    />
  );
}
