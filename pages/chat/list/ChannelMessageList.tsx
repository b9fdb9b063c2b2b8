import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { ChannelType } from '#communities/records/channelRecord.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { safeModeService } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { RestingInSafeMode } from '#shell/notices/RestingInSafeMode.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { VirtualList, type VirtualListHandle } from '#ui/lists/VirtualList.tsx';
import { compareChannelMessages } from '../history/messageRules.ts';
import { isSentHere, type WorkspaceMessage } from '../history/workspaceMessage.ts';
import { NoMessages, NothingFound } from './empty/NoMessages.tsx';
import { findFirstUnreadMessageId } from './findFirstUnreadMessageId.ts';
import { MessageRowView } from './item/MessageRowView.tsx';
import type { MessageView } from './item/messageView.ts';
import { JumpToLatestControl } from './JumpToLatestControl.tsx';
import { listSaying } from './listSaying.ts';
import type { MessageActions, MessageEdit, MessageHighlight } from './messageActions.ts';
import { RowTools } from './RowTools.tsx';
import { createRowBuilder, type MessageRow } from './rows/messageRow.ts';
import { TypingLine, useTypingText } from './TypingLine.tsx';
import { useArrivedBelow } from './useArrivedBelow.ts';
import { type HistoryPaging, useHistoryPaging } from './useHistoryPaging.ts';
import { useSpokenArrivals } from './useSpokenArrivals.ts';
import './timelineArea.css';
import './ChannelMessageList.css';

interface ChannelMessageListProps extends HistoryPaging {
  community: WorkspaceCommunity;
  /** Those of the channel, the oldest first. */
  messages: readonly WorkspaceMessage[];
  /** What some of them answer, and isn't among them. */
  answered?: readonly WorkspaceMessage[];
  searchQuery?: string | undefined;
  /** What a search has found in threads. Each stands at its time among the others. */
  foundReplies?: readonly WorkspaceMessage[];
  currentUserId: string;
  canModerate: boolean;
  canReply: boolean;
  canReact: boolean;
  readReceiptsEnabled: boolean;
  /** Brought into view, and held there until the reader scrolls. */
  highlight?: MessageHighlight | undefined;
  edit?: MessageEdit | undefined;
  typingNames: readonly string[];
  blockedUserIds: readonly string[];
  channelType?: ChannelType | undefined;
  /** The last message that was read before the channel opened. */
  unreadCursor?: string | undefined;
  /** Stands above the messages, or in place of the words for their absence. */
  readIssue?: ReactNode;
  /** Near the bottom a new message is read as it arrives; a search may not show it. */
  onNearBottomChange(isNearBottom: boolean): void;
  /** The reader leaves what was highlighted. */
  onLeaveHighlight(): void;
  onReturnToNewest(): void;
  actions: MessageActions;
}

/** So many pixels from the end the reader still follows the conversation; further away a button leads back. */
const distance = { near: 100, far: 900 };
/**
 * So many rows exist around the view. Each may hold a translation or a preview that would have to load again, and each
 * delays every new message a little.
 */
const mountedRows = 50;

const none: readonly WorkspaceMessage[] = [];

/** What was said in a channel, with the newest at the foot. */
export function ChannelMessageList(props: ChannelMessageListProps) {
  const { community, messages, searchQuery = '', currentUserId, canModerate, actions } = props;
  const {
    answered = none,
    foundReplies = none,
    highlight,
    edit,
    blockedUserIds,
    readReceiptsEnabled,
    typingNames,
  } = props;
  const { channelType, onNearBottomChange, onReachEnd } = props;
  const { t } = useTranslation('messaging');
  const scroller = useRef<HTMLElement>(null);
  const list = useRef<VirtualListHandle>(null);
  const [buildRows] = useState(createRowBuilder);
  const [isFar, setFar] = useState(false);

  const query = searchQuery.trim().toLowerCase();
  const shown = useMemo(() => {
    if (!query) return messages;
    const found = listSaying([...messages, ...foundReplies], query);
    return foundReplies.length ? found.sort(compareChannelMessages) : found;
  }, [messages, foundReplies, query]);
  const firstUnreadId = findFirstUnreadMessageId(shown, props.unreadCursor, currentUserId);
  const rows = buildRows(shown, answered.length ? [...answered, ...messages] : messages, {
    community,
    currentUserId,
    blockedUserIds,
    canModerate,
    firstUnreadId,
    highlightedMessageId: highlight?.messageId,
    edit,
  });
  const typingText = useTypingText(typingNames);
  const below = useArrivedBelow();
  useSpokenArrivals(rows, {
    isAtNewest: !query && !onReachEnd,
    nameOf: ({ member }) => member?.displayName,
    onArrive: below.add,
  });
  const isRosterPartial = community.memberRosterCoverage === 'partial';
  const view = useMemo<MessageView>(
    () => ({ communityId: community.id, currentUserId, isRosterPartial, showsReadReceipts: readReceiptsEnabled }),
    [community.id, currentUserId, isRosterPartial, readReceiptsEnabled],
  );
  const drawRow = useCallback(
    (row: MessageRow) => <MessageRowView row={row} view={view} actions={actions} />,
    [view, actions],
  );
  // Whoever says something belongs where it stands.
  const last = rows.at(-1);
  const lastSaid = last?.isOwn && isSentHere(last.message) ? last.id : undefined;
  useEffect(() => {
    if (lastSaid) list.current?.showEnd();
  }, [lastSaid]);
  const highlighted = rows.find(row => row.isHighlighted)?.id;
  useEffect(() => {
    if (highlight && highlighted) list.current?.show(highlighted);
  }, [highlight, highlighted]);

  // Also above what somebody writes there: nobody is to take the others for lost.
  const isResting = safeModeService.getStartupState().active;
  const readIssue = props.readIssue || (isResting && <RestingInSafeMode what="messages" />);
  const paging = useHistoryPaging(messages, { query, isEmpty: !rows.length }, props);
  if (!rows.length) {
    const content = () => {
      if (!messages.length)
        return <NoMessages community={community} typingText={typingText} canWrite={props.canReply} />;
      if (paging.isSearching) return <Skeleton shape="message" rows={4} />;
      return <NothingFound onSearchOn={props.onReachStart && paging.goOn} />;
    };
    return <div className="chat-list-empty">{readIssue || content()}</div>;
  }
  function goToNewest() {
    below.follow(true);
    if (onReachEnd) props.onReturnToNewest();
    else list.current?.showEnd();
  }
  function leaveHighlight() {
    props.onLeaveHighlight();
    if (query) paging.goOn();
  }
  return (
    <div className="chat-list-area">
      <ScrollArea ref={scroller} onWheel={leaveHighlight} onTouchMove={leaveHighlight} onKeyDown={leaveHighlight}>
        {readIssue}
        <VirtualList
          ref={list}
          className={`message-list chat-list${channelType === 'announcement' ? ' announcement-message-list' : ''}`}
          items={rows}
          estimate={62}
          least={mountedRows}
          label={t('redesign.timelineAria')}
          stickToEnd
          moreAfter={onReachEnd !== undefined}
          keepId={rows.find(row => row.editedText !== undefined)?.id}
          onMove={hidden => {
            onNearBottomChange(!query && !onReachEnd && hidden.below <= distance.near);
            setFar(hidden.below > distance.far);
            below.follow(hidden.below <= distance.near);
            paging.follow(hidden);
          }}
        >
          {drawRow}
        </VirtualList>
        <TypingLine text={typingText} />
      </ScrollArea>
      <RowTools
        list={scroller}
        rows={rows}
        communityId={community.id}
        canReply={props.canReply}
        canReact={props.canReact}
        actions={actions}
      />
      {(below.arrived > 0 || isFar || onReachEnd) && (
        <JumpToLatestControl arrived={below.arrived} onReturn={goToNewest} />
      )}
    </div>
  );
}
