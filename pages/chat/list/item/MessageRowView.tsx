import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { MessageActions } from '../messageActions.ts';
import type { MessageRow } from '../rows/messageRow.ts';
import { ChannelMessageItem } from './ChannelMessageItem.tsx';
import type { MessageView } from './messageView.ts';
import { useAuthor } from './useAuthor.ts';
import './MessageRowView.css';

interface MessageRowViewProps {
  row: MessageRow;
  view: MessageView;
  actions: MessageActions;
}

/** A message at its place in the list, or what stands there instead. */
export function MessageRowView({ row, view, actions }: MessageRowViewProps) {
  const { t } = useTranslation('messaging');
  const { message, isHidden, isFirstUnread, isHighlighted } = row;
  return (
    <div
      className={isHighlighted ? 'message-search-highlight' : undefined}
      data-message-id={message.id}
      data-thread-on={message.threadId ? message.replyToMessageId : undefined}
    >
      {isHidden ? (
        <BlockedMessage row={row} view={view} actions={actions} />
      ) : (
        <>
          {isFirstUnread && <h2 className="chat-unread unread-divider">{t('channel.unread')}</h2>}
          <ChannelMessageItem row={row} view={view} actions={actions} />
        </>
      )}
    </div>
  );
}

function BlockedMessage({ row: { message, member }, view, actions }: MessageRowViewProps) {
  const { t } = useTranslation('messaging');
  const { name, hasProfile } = useAuthor(message.authorId, member, view);
  return (
    <div className="chat-blocked" data-arrow-stop>
      <strong>{t('channel.blockedTitle')}</strong>
      <button type="button" disabled={!hasProfile} onClick={event => member && actions.onOpenProfile(event, member)}>
        {t('channel.blockedBody', { name })}
      </button>
    </div>
  );
}
