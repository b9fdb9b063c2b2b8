import { MessageText } from '#chat/body/MessageText.tsx';
import { TranslatedContent } from '#chat/translation/TranslatedContent.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useMember } from '#people/members/useMember.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Quiet } from '#ui/lists/Quiet.tsx';
import { tintOf } from '#ui/people/tint.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import type { LiveChatMessage } from '../liveChatMessage.ts';
import type { BadgeImages } from './badgeImages.ts';
import { SubscriberBadge } from './SubscriberBadge.tsx';

interface ChatLineProps {
  message: LiveChatMessage;
  communityId: string;
  currentUserId: string;
  broadcasterId: string | undefined;
  badgeImages: BadgeImages;
  /** For those who may take it away from everybody. */
  onRemove: ((message: LiveChatMessage) => void) | undefined;
}

/** A name and a line; no face, so that a chat can run fast. */
export function ChatLine({ message, communityId, currentUserId, broadcasterId, badgeImages, onRemove }: ChatLineProps) {
  const { t } = useTranslation('live');
  const { t: tLiveNow } = liveNowText.useTexts();
  const { id, authorId, body, createdAt, editedAt, badgeTier, badgeMilestone } = message;
  const author = useMember(authorId);
  const isOwn = authorId === currentUserId;
  const name = isOwn ? t('chat.you') : message.webhookName || author?.displayName || t('chat.unknownUser');
  return (
    <article className="live-chat-line ui-voiced" data-tint={tintOf(authorId)} data-is-own={isOwn || undefined}>
      {authorId === broadcasterId && <Tag tone="ember">{tLiveNow('chat.host')}</Tag>}
      {badgeTier && badgeMilestone && (
        <SubscriberBadge tier={badgeTier} milestone={badgeMilestone} images={badgeImages} />
      )}
      <strong>{name}</strong>
      <TranslatedContent scope="communities" sourceId={id} revision={editedAt ?? createdAt} originalText={body}>
        {text => <MessageText body={text} currentUserId={currentUserId} communityId={communityId} />}
      </TranslatedContent>
      {onRemove && (
        <Quiet>
          <IconButton icon="trash" size="s" label={t('studioNav.removeMessage')} onClick={() => onRemove(message)} />
        </Quiet>
      )}
    </article>
  );
}
