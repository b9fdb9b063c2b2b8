import { ExternalLinkPreview } from '#chat/body/ExternalLinkPreview.tsx';
import { LinkOnlyPreview } from '#chat/body/LinkOnlyPreview.tsx';
import { MessageText } from '#chat/body/MessageText.tsx';
import type { WorkspaceMessage } from '#chat/history/workspaceMessage.ts';
import { deliveryStates } from '#chat/list/deliveryState.ts';
import { hasOwnWords } from '#chat/list/hasOwnWords.ts';
import { InlineEdit } from '#chat/list/InlineEdit.tsx';
import { messageContent } from '#chat/list/messageContent.ts';
import { ReactionRow } from '#chat/list/ReactionRow.tsx';
import { SendRecovery } from '#chat/list/SendRecovery.tsx';
import { AttachmentGalleryCard } from '#chat/media/AttachmentGalleryCard.tsx';
import { linkPreviewSuppression } from '#chat/messages/linkPreviewSuppression.ts';
import { TranslatedContent } from '#chat/translation/TranslatedContent.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { DirectActions } from './createDirectActions.ts';
import { DayHeading } from './DayHeading.tsx';
import { DirectOriginal } from './DirectOriginal.tsx';
import type { DirectRow } from './directRow.ts';
import { PlainFile } from './PlainFile.tsx';
import type { Authors } from './talk.ts';
import { VoiceNote } from './VoiceNote.tsx';
import './DirectMessageRow.css';

interface DirectMessageRowProps {
  row: DirectRow;
  authors: Authors;
  /** Of a request only the words show, without links and files. */
  isLocked: boolean;
  /** Nothing more arrives there, however often it is sent. */
  isDeclined: boolean | undefined;
  /** The other person has yet to accept the request: what follows the first message waits for that. */
  isRequested: boolean | undefined;
  /** A call above it was on the same day, and stands below that day's name. */
  isDayBegun: boolean;
  actions: DirectActions;
}

/** One message as a bubble, on the side of whoever wrote it. */
export function DirectMessageRow(props: DirectMessageRowProps) {
  const { row, authors, isLocked, isDeclined, isRequested, isDayBegun, actions } = props;
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { message, isOwn, startsTurn, endsTurn, original, editedText } = row;
  const unsent = isDeclined && hasFailed(message) ? ({ ...message, localStatus: 'failed' } as const) : message;
  const name = authors.nameOf(message.authorId);
  return (
    <div data-message-id={message.id} id={`direct-message-${message.id}`}>
      {row.startsDay && !isDayBegun && <DayHeading time={message.createdAt} />}
      {row.isFirstUnread && (
        <h2 className="chat-unread unread-divider" data-dm-unread-divider="true">
          {t('redesign.unread')}
        </h2>
      )}
      <article
        className="direct-message ui-voiced"
        data-direct-message-id={message.id}
        data-own={isOwn}
        data-starts-turn={startsTurn}
        data-arrow-stop
        onContextMenu={event => actions.onContextMenu(event, message)}
      >
        {!isOwn && endsTurn && (
          <button
            type="button"
            className="direct-face"
            aria-label={t('header.openProfile', { name })}
            onClick={() => void openProfile(shell, message.authorId)}
          >
            <MemberAvatar userId={message.authorId} displayName={name} size={32} imageAlt="" />
          </button>
        )}
        <div className="direct-said">
          {authors.areNamed && !isOwn && startsTurn && <strong>{name}</strong>}
          {message.replyToMessageId && (
            <DirectOriginal
              messageId={message.replyToMessageId}
              loaded={original}
              authors={authors}
              onOpen={() => actions.onJump({ messageId: message.replyToMessageId! })}
            />
          )}
          {editedText === undefined ? (
            <Bubble message={message} isLocked={isLocked} isHidden={row.isHidden} />
          ) : (
            <InlineEdit
              message={message}
              text={editedText}
              onSave={actions.onSaveEdit}
              onCancel={actions.onCancelEdit}
            />
          )}
          {!isLocked && !row.isHidden && message.attachments && (
            <>
              <AttachmentGalleryCard
                nameTile={name => t('attachment.preview', { name })}
                attachments={message.attachments}
                onOpenImage={actions.onOpenImage}
              />
              {message.attachments.map(file => {
                if (file.type === 'audio') return <VoiceNote key={file.id} file={file} />;
                return file.type === 'file' && <PlainFile key={file.id} file={file} />;
              })}
            </>
          )}
          {!isLocked && !row.isHidden && !message.deletedAt && !authors.areNamed && (
            <SlotPlace slot={messageContent} props={{ message, isDirect: true }} broken={null} />
          )}
          <ReactionRow message={message} communityId={undefined} onToggle={actions.onToggleReaction} />
          {isOwn && <SendRecovery message={unsent} actions={actions} />}
        </div>
        {(endsTurn || row.isSeen || row.isReadMark || isCorrected(message) || waits(message) || hasFailed(message)) && (
          <Meta row={row} isDeclined={isDeclined} isRequested={isRequested} />
        )}
      </article>
    </div>
  );
}

interface BubbleProps extends Pick<DirectMessageRowProps, 'isLocked'>, Pick<DirectRow, 'message' | 'isHidden'> {}

function Bubble({ message, isLocked, isHidden }: BubbleProps) {
  const { t } = useTranslation('messaging');
  const { use, userId } = useShell();
  const withoutPreview = use(linkPreviewSuppression);
  const { id, clientMessageId, body, createdAt, editedAt, deletedAt, localStatus } = message;
  if (deletedAt) {
    return (
      <p className="direct-bubble" data-deleted data-tooltip={t('channel.deletedBody')}>
        {t('channel.deletedShort')}
      </p>
    );
  }
  if (isHidden) {
    return (
      <p className="direct-bubble" data-deleted>
        {t('channel.blockedTitle')}
      </p>
    );
  }
  if (!hasOwnWords(message)) return null;
  if (isLocked) return <p className="direct-bubble">{body}</p>;
  return (
    <>
      <div className="direct-bubble">
        <TranslatedContent
          scope="directMessages"
          sourceId={id}
          revision={editedAt ?? createdAt}
          originalText={body}
          eligible={localStatus === 'sent'}
        >
          {text => <MessageText body={text} currentUserId={userId} />}
        </TranslatedContent>
      </div>
      <LinkOnlyPreview body={body} allowInline />
      <ExternalLinkPreview body={body} compact inlineChip suppressed={withoutPreview.has(id, clientMessageId)} />
    </>
  );
}

/** For the connection, and can still be taken back. */
const waits = ({ localStatus }: WorkspaceMessage) => localStatus === 'queued_offline';

const isCorrected = ({ editedAt, deletedAt }: WorkspaceMessage) => Boolean(editedAt && !deletedAt);

const hasFailed = ({ localStatus }: WorkspaceMessage) => deliveryStates[localStatus].tone === 'failed';

function Meta({
  row: { message, isOwn, isSeen, isReadMark },
  isDeclined,
  isRequested,
}: Pick<DirectMessageRowProps, 'row' | 'isDeclined' | 'isRequested'>) {
  const { t } = useTranslation('messaging');
  const { createdAt, localStatus, sendAttempt } = message;
  const isUnaccepted = isDeclined || (sendAttempt?.lastErrorCode ?? '').startsWith('DM_REQUEST_');
  return (
    <small className="direct-meta" data-told={isSeen || isCorrected(message) || localStatus !== 'sent'}>
      <time dateTime={createdAt} data-tooltip={dateTimeService.formatFullTimestamp(createdAt)}>
        {dateTimeService.formatEventTime(createdAt)}
      </time>
      {isCorrected(message) && ` · ${t('message.edited')}`}
      {isSeen && ` · ${t('redesign.seen')}`}
      {isReadMark && ` · ${t('message.readByYou')}`}
      {isOwn && localStatus === 'sending' && ` · ${t('message.sending')}`}
      {waits(message) && ` · ${t(isRequested ? 'request.sendsOnceAccepted' : 'delivery.queued_offline')}`}
      {hasFailed(message) && (
        <strong role="status" data-unaccepted={isUnaccepted}>
          {' '}
          · {t(isUnaccepted ? 'redesign.requestNotAccepted' : 'message.failed')}
        </strong>
      )}
    </small>
  );
}
