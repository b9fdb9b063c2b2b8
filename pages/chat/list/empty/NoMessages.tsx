import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { useTypingText } from '../typing/TypingLine.tsx';

/** Before anybody has written. */
export function NoMessages({ typingNames }: { typingNames: readonly string[] }) {
  const { t } = useTranslation('messaging');
  const typing = useTypingText(typingNames);
  return (
    <ErrorStateCard
      state="empty"
      icon="chat"
      title={t('channel.emptyTitle')}
      description={typing ?? t('channel.emptyBody')}
    />
  );
}

/** No message at hand fits the search. Further back there may be some. */
export function NothingFound({ onSearchOn }: { onSearchOn: (() => void) | undefined }) {
  const { t, locale } = useTranslation('messaging');
  return (
    <ErrorStateCard
      state="empty"
      icon="search"
      title={t('channel.emptySearchTitle')}
      description={t('channel.emptySearchBody')}
      retryLabel={communityMessagingCopy(locale, 'searchOlder')}
      onRetry={onSearchOn}
    />
  );
}
