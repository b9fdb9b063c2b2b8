import { type MouseEvent, useState } from 'react';
import { attendEvent } from '#communities/events/attendEvent.ts';
import { SharedEventCard } from '#communities/events/SharedEventCard.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { AttachmentGalleryCard } from '../../media/AttachmentGalleryCard.tsx';
import { PollMessageCard } from '../../polls/PollMessageCard.tsx';
import { InlineEdit } from '../InlineEdit.tsx';
import type { MessageActions } from '../messageActions.ts';
import { messageContent } from '../messageContent.ts';
import { ReactionRow } from '../ReactionRow.tsx';
import type { MessageRow } from '../rows/messageRow.ts';
import { SendRecovery } from '../SendRecovery.tsx';
import { AnswersLine } from './AnswersLine.tsx';
import { MessageBody } from './MessageBody.tsx';
import { MessageHeading } from './MessageHeading.tsx';
import type { MessageView } from './messageView.ts';
import { ReplyPreview } from './ReplyPreview.tsx';
import { useAuthor } from './useAuthor.ts';
import './ChannelMessageItem.css';

interface ChannelMessageItemProps {
  row: MessageRow;
  view: MessageView;
  actions: MessageActions;
}

/** One message with all that hangs on it. */
export function ChannelMessageItem({ row, view, actions }: ChannelMessageItemProps) {
  const { message, member, isOwn, editedText } = row;
  const [namesYou, setNamesYou] = useState(false);
  const callsYou = namesYou && !message.deletedAt;
  const author = useAuthor(message.authorId, member, view);
  const openProfile = (event: MouseEvent) => member && actions.onOpenProfile(event, member);
  return (
    <article
      className={`chat-message ui-voiced ${callsYou ? 'message-row--mention-you' : ''}`}
      data-calls-you={callsYou}
      data-arrow-stop
      onContextMenu={event => actions.onContextMenu(event, message)}
    >
      <button type="button" aria-label={author.profileLabel} disabled={!author.hasProfile} onClick={openProfile}>
        <MemberAvatar
          member={member}
          userId={message.authorId}
          label={author.isAwaited ? '' : author.name}
          size={42}
          imageAlt=""
        />
      </button>
      <div>
        {message.replyToMessageId && (
          <ReplyPreview row={row} view={view} onOpen={messageId => actions.onJump({ messageId })} />
        )}
        <MessageHeading row={row} view={view} author={author} onOpenProfile={openProfile} />
        {editedText === undefined ? (
          <MessageBody message={message} view={view} onYouMention={setNamesYou} />
        ) : (
          <InlineEdit
            message={message}
            text={editedText}
            channelId={message.channelId}
            onSave={actions.onSaveEdit}
            onCancel={actions.onCancelEdit}
          />
        )}
        {message.attachments && (
          <AttachmentGalleryCard attachments={message.attachments} onOpenImage={actions.onOpenImage} />
        )}
        {message.poll && <PollMessageCard initialPoll={message.poll} canClose={row.canDelete} onNotice={pushToast} />}
        {message.sharedEvent && (
          <SharedEventCard
            event={message.sharedEvent}
            variant="message"
            onOpen={actions.onOpenEvent}
            onRsvp={attendEvent}
          />
        )}
        {!message.deletedAt && <SlotPlace slot={messageContent} props={{ message, isDirect: false }} broken={null} />}
        <ReactionRow message={message} communityId={view.communityId} onToggle={actions.onToggleReaction} />
        <AnswersLine row={row} onOpen={actions.onOpenThread} />
        {isOwn && <SendRecovery message={message} actions={actions} />}
      </div>
    </article>
  );
}
