import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { communityMessagingCopy } from '../../copy/communityMessagingCopy.ts';
import { useTypingText } from '../TypingLine.tsx';

/** Before anybody has written. */
export function NoMessages({ typingNames, isVoice }: { typingNames: readonly string[]; isVoice: boolean }) {
  const { t } = useTranslation('messaging');
  const typing = useTypingText(typingNames);
  return (
    <EmptyRoom
      scene={isVoice ? 'bench' : 'campfire'}
      title={t(isVoice ? 'channel.voiceEmptyTitle' : 'channel.emptyTitle')}
      text={typing ?? t(isVoice ? 'channel.voiceEmptyBody' : 'channel.emptyBody')}
    />
  );
}

/** No message at hand fits the search. Further back there may be some. */
export function NothingFound({ onSearchOn }: { onSearchOn: (() => void) | undefined }) {
  const { t, locale } = useTranslation('messaging');
  return (
    <EmptyRoom
      scene="telescope"
      title={t('channel.emptySearchTitle')}
      text={t('channel.emptySearchBody')}
      verb={communityMessagingCopy(locale, 'searchOlder')}
      onAct={onSearchOn}
    />
  );
}
