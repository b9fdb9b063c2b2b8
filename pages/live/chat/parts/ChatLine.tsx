import type { MouseEvent } from 'react';
import { MessageText } from '#chat/body/MessageText.tsx';
import { TranslatedContent } from '#chat/translation/TranslatedContent.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { listMemberMenu, listPersonMenu } from '#communities/menus/memberMenu.ts';
import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pastMembers } from '#people/members/pastMembers.ts';
import { useMember } from '#people/members/useMember.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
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
  const { t: tMessaging } = useTranslation('messaging');
  const shell = useShell();
  const { id, authorId, body, createdAt, editedAt, badgeTier, badgeMilestone } = message;
  const author = useMember(authorId);
  const isGone = useStoreValue(shell.use(pastMembers), people => people.get(authorId) === null);
  const isOwn = authorId === currentUserId;
  const name = isOwn
    ? t('chat.you')
    : message.webhookName || author?.displayName || (isGone ? t('chat.unknownUser') : '…');

  function openMenu(event: MouseEvent, member: WorkspaceMember) {
    event.preventDefault();
    // What moderators can do counts for the community that is open behind the stream.
    const isHere = shell.use(communityStore).selection.getSnapshot().community.id === communityId;
    const list = isHere ? listMemberMenu : listPersonMenu;
    shell.overlays.openContextMenu({ x: event.clientX, y: event.clientY }, name, list(shell, member));
  }
  return (
    <article className="live-chat-line ui-voiced" data-tint={tintOf(authorId)} data-is-own={isOwn || undefined}>
      {authorId === broadcasterId && <Tag tone="ember">{tLiveNow('chat.host')}</Tag>}
      {badgeTier && badgeMilestone && (
        <SubscriberBadge tier={badgeTier} milestone={badgeMilestone} images={badgeImages} />
      )}
      {author && !message.webhookName ? (
        <button
          type="button"
          aria-label={tMessaging('header.openProfile', { name: author.displayName })}
          onClick={({ clientX: x, clientY: y }) => shell.overlays.openProfile(author, x || y ? { x, y } : undefined)}
          onContextMenu={event => openMenu(event, author)}
        >
          <strong>{name}</strong>
        </button>
      ) : (
        <strong>{name}</strong>
      )}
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
