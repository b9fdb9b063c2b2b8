import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Aside } from '#ui/layout/Sheet.tsx';
import './LiveWatchChat.css';

export interface LiveWatchChatProps {
  /** Keep it mounted while it is closed: what somebody has begun to write waits there. */
  open: boolean;
  sessionId: string;
  communityId: string;
  channelId: string;
  channelName: string;
  /** People still read along, such as when the stream has ended. */
  readOnly?: boolean;
  onToggle: () => void;
}

/** What people write to each other beside a stream. */
export function LiveWatchChat({ open, channelName, onToggle }: LiveWatchChatProps) {
  const { t } = useTranslation('live');
  if (!open) return null;
  return (
    <Aside className="live-chat" label={t('chat.aria')} onClose={onToggle}>
      <header className="live-chat-head">
        <h2>{t('chat.title')}</h2>
        <small>#{channelName || t('chat.channelFallback')}</small>
        <IconButton icon="close" label={t('chat.close')} onClick={onToggle} />
      </header>
    </Aside>
  );
}
