import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { useTypingText } from '../typing/TypingLine.tsx';

/** Before anybody has written. */
export function NoMessages({ typingNames, isVoice }: { typingNames: readonly string[]; isVoice: boolean }) {
  const { t } = useTranslation('messaging');
  const typing = useTypingText(typingNames);
  return (
    <ErrorStateCard
      state="empty"
      icon={isVoice ? 'voice' : 'chat'}
      title={t(isVoice ? 'channel.voiceEmptyTitle' : 'channel.emptyTitle')}
      description={typing ?? t(isVoice ? 'channel.voiceEmptyBody' : 'channel.emptyBody')}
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
