import { type SyntheticEvent, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { isSentHere } from '#chat/history/workspaceMessage.ts';
import { findFirstUnreadMessageId } from '#chat/list/findFirstUnreadMessageId.ts';
import { JumpToLatestControl } from '#chat/list/JumpToLatestControl.tsx';
import { listSaying } from '#chat/list/listSaying.ts';
import type { MessageEdit, MessageHighlight } from '#chat/list/messageActions.ts';
import { RowTools } from '#chat/list/RowTools.tsx';
import { TypingLine } from '#chat/list/TypingLine.tsx';
import { useArrivedBelow } from '#chat/list/useArrivedBelow.ts';
import { useHistoryPaging } from '#chat/list/useHistoryPaging.ts';
import { useSpokenArrivals } from '#chat/list/useSpokenArrivals.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { blockedUserIds } from '#people/relations/blockedUserIds.ts';
import { attentionId } from '#shell/attention/attention.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { isPressOnText } from '#ui/lists/isPressOnText.ts';
import { VirtualList, type VirtualListHandle } from '#ui/lists/VirtualList.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { directMessages } from '../../messages/directMessages.ts';
import { isGroupPlace } from '../../messages/directPlace.ts';
import { chimeForMessage } from '../chimeForMessage.ts';
import type { DirectActions } from './createDirectActions.ts';
import { DirectMessageRow } from './DirectMessageRow.tsx';
import { createDirectRows, type DirectRow } from './directRow.ts';
import { EmptyTimeline } from './EmptyTimeline.tsx';
import { isSameDay } from './placeCalls.ts';
import { TimelineCalls } from './TimelineCalls.tsx';
import type { Talk } from './talk.ts';
import { usePlacedCalls } from './usePlacedCalls.ts';
import { useReading } from './useReading.ts';
import '#chat/list/timelineArea.css';
import './DirectMessageTimeline.css';

interface DirectMessageTimelineProps {
  talk: Talk;
  /** Otherwise nothing can be answered, neither with a reaction. */
  canWrite: boolean;
  search: string | undefined;
  edit: MessageEdit | undefined;
  /** Brought into view, and held there until the reader scrolls. */
  highlight: MessageHighlight | undefined;
  typingNames: readonly string[];
  onLeaveHighlight(): void;
  actions: DirectActions;
}

/** In pixels: so far from the end the reader still follows, and so far away a button leads back. */
const distance = { near: { two: 160, group: 100 }, far: 900 };

/** What was said, with the newest at the foot. */
export function DirectMessageTimeline(props: DirectMessageTimelineProps) {
  const { talk, canWrite, search = '', edit, highlight, typingNames, onLeaveHighlight, actions } = props;
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { use, userId, attention } = shell;
  const { place, authors, isRequest, isDeclined, isRequested } = talk;
  const id = place.channelId;
  const isGroup = isGroupPlace(place);
  const nearEnd = distance.near[isGroup ? 'group' : 'two'];
  const store = use(directMessages);
  const history = useStoreValue(store.of(id));
  const scroller = useRef<HTMLElement>(null);
  const list = useRef<VirtualListHandle>(null);
  const [buildRows] = useState(createDirectRows);
  const [isFar, setFar] = useState(false);
  const below = useArrivedBelow();
  const unreadMark = useReading(talk, history);
  const blocked = useStoreValue(use(blockedUserIds));

  const { messages, hasOlder, hasNewer, status } = history;
  const query = search.trim().toLowerCase();
  const shown = useMemo(() => (query ? listSaying(messages, query) : messages), [messages, query]);
  const known = buildRows(shown, messages, {
    userId,
    edit,
    firstUnreadId: query ? undefined : findFirstUnreadMessageId(messages, unreadMark, userId),
    seenUntil: talk.seenUntil,
    lastReadId: talk.lastReadMessageId,
    isGroup,
    // Whoever opens the conversation with one of them wants to read it.
    blocked: isGroup ? blocked : [],
  });
  // Whether the oldest begins a day or a turn shows with what came before it: until then it would jump.
  const rows = hasOlder && !query && known.length > 1 ? known.slice(1) : known;
  const { placed, removeCall } = usePlacedCalls(talk, { messages: shown, query, hasOlder, hasNewer });
  const drawRow = useCallback(
    (row: DirectRow) => {
      const calls = placed.before.get(row.message.id);
      const isDayBegun = isSameDay(calls?.at(-1)?.call.startedAt, row.message.createdAt);
      return (
        <>
          <TimelineCalls calls={calls} onRemove={removeCall} />
          <DirectMessageRow
            row={row}
            authors={authors}
            isLocked={isRequest}
            isDeclined={isDeclined}
            isRequested={isRequested}
            isDayBegun={isDayBegun}
            actions={actions}
          />
        </>
      );
    },
    [authors, isRequest, isDeclined, isRequested, actions, placed, removeCall],
  );
  // A group brings what is new with all that it has: between two, that is only done after a pause.
  const isSettled = status === 'ready' || (status === 'stale' && isGroup);
  useSpokenArrivals(rows, {
    isAtNewest: isSettled && !query && !hasNewer,
    nameOf: ({ message }) => authors.nameOf(message.authorId),
    onArrive(count) {
      chimeForMessage(shell, talk.isMuted);
      below.add(count);
    },
  });
  // Whoever says something belongs where it stands.
  const last = rows.at(-1);
  const lastSaid = last?.isOwn && isSentHere(last.message) ? last.id : undefined;
  useEffect(() => {
    if (lastSaid) list.current?.showEnd();
  }, [lastSaid]);
  const highlighted = rows.find(({ message }) => message.id === highlight?.messageId)?.id;
  useEffect(() => {
    if (highlight && highlighted) list.current?.show(highlighted);
  }, [highlight, highlighted]);

  const onReachEnd = hasNewer ? () => store.loadNewer(place) : undefined;
  const paging = useHistoryPaging(
    messages,
    { query, isEmpty: !rows.length },
    { onReachStart: hasOlder ? () => store.loadOlder(place) : undefined, onReachEnd },
  );
  // What is written meanwhile stands below it.
  const readIssue = status === 'failed' && (
    <ErrorRetryCard title={t('redesign.loadFailed')} onRetry={() => void store.refresh(place)} />
  );
  if (!rows.length) {
    return (
      <div className="direct-empty">
        {readIssue || (
          <EmptyTimeline
            talk={talk}
            canWrite={canWrite}
            status={status}
            query={query}
            isSearching={paging.isSearching}
            hasCalls={placed.last.length > 0}
            onSearchOlder={hasOlder ? paging.goOn : undefined}
          />
        )}
        <TimelineCalls calls={placed.last} onRemove={removeCall} />
      </div>
    );
  }
  function leaveHighlight() {
    onLeaveHighlight();
    if (query) paging.goOn();
  }
  function goToNewest() {
    below.follow(true);
    if (onReachEnd) void store.returnToNewest(place);
    else list.current?.showEnd();
  }
  /** Leads from what a search has found to where it was said. */
  function openHit({ target }: SyntheticEvent) {
    if (!query || !isPressOnText(target)) return;
    const { messageId } = target.closest<HTMLElement>('[data-message-id]')?.dataset ?? {};
    if (messageId) actions.onJump({ messageId });
  }
  return (
    <div className="chat-list-area" data-searching={query !== '' || undefined}>
      <ScrollArea
        ref={scroller}
        onWheel={leaveHighlight}
        onTouchMove={leaveHighlight}
        onKeyDown={event => {
          leaveHighlight();
          if (event.key === 'Enter') openHit(event);
        }}
        onClick={openHit}
      >
        {readIssue}
        <VirtualList
          ref={list}
          className="direct-message-list"
          items={rows}
          estimate={48}
          least={60}
          label={t(isGroup ? 'group.chats' : 'redesign.timelineAria')}
          stickToEnd
          nearEnd={nearEnd}
          moreAfter={onReachEnd !== undefined}
          keepId={rows.find(row => row.editedText !== undefined)?.id}
          onMove={hidden => {
            // What arrives during a search may not be among what is shown.
            attention.show(attentionId.directMessages(id), !query && !onReachEnd && hidden.below <= nearEnd);
            setFar(hidden.below > distance.far);
            below.follow(hidden.below <= nearEnd);
            paging.follow(hidden);
          }}
        >
          {drawRow}
        </VirtualList>
        <TimelineCalls calls={placed.last} onRemove={removeCall} />
        {talk.note && <p className="direct-note">{talk.note}</p>}
        <TypingLine text={typingNames[0] && t('typing.one', { name: typingNames[0] })} />
      </ScrollArea>
      {!isRequest && !isGroup && (
        <RowTools
          list={scroller}
          rows={rows}
          communityId={undefined}
          canReply={canWrite}
          canReact={canWrite}
          actions={actions}
        />
      )}
      {(below.arrived > 0 || isFar || onReachEnd) && (
        <JumpToLatestControl arrived={below.arrived} onReturn={goToNewest} />
      )}
    </div>
  );
}
