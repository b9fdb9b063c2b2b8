import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { UnreadButton } from '#ui/controls/UnreadButton.tsx';
import { useChatNews } from './useChatNews.ts';

interface ShowChatButtonProps {
  /** Whoever streams is told that somebody writes. */
  ownStreamId: string | undefined;
  onClick(): void;
}

export function ShowChatButton({ ownStreamId, onClick }: ShowChatButtonProps) {
  const { t } = useTranslation('live');
  const unread = useChatNews(ownStreamId);
  return <UnreadButton icon="chat" label={t('controls.showChat')} unread={unread} data-opens-aside onClick={onClick} />;
}
