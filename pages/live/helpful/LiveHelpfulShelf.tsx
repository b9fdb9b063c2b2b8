import { useLoaded } from '#core/loading/useLoaded.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { liveNowText } from '../texts/liveNowText.ts';
import { helpfulLiveService } from './helpfulLiveService.ts';
import './LiveHelpfulShelf.css';

/** The streams that helped people most. Nothing as long as there are none. */
export function LiveHelpfulShelf() {
  const { t, locale } = liveNowText.useTexts();
  const helpful = useLoaded('helpful', helpfulLiveService.list);
  if (helpful.state !== 'there' || !helpful.data.length) return null;
  const writeDate = new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'medium' });
  return (
    <section className="live-helpful">
      <h2>{t('helpful.shelf')}</h2>
      <ol>
        {helpful.data.map(({ broadcastId, title, category, endedAt, rank }) => (
          <li key={broadcastId} value={rank}>
            <strong>{title}</strong>
            <small>
              {t(`category.${category}`)} · {writeDate.format(new Date(endedAt))}
            </small>
          </li>
        ))}
      </ol>
    </section>
  );
}
