import { useEffect, useMemo, useRef, useState } from 'react';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { useLostSight } from '#core/network/useLostSight.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { focusAfterFrame, useResponsiveLayout } from '#shell/frame/responsiveLayout.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { directConversations } from '../conversations/directConversations.ts';
import { groupConversations } from '../groups/groupConversations.ts';
import { DirectChatPanel } from './conversation/DirectChatPanel.tsx';
import { DirectDetailsPanel } from './details/DirectDetailsPanel.tsx';
import { hasRoomForDetails } from './details/hasRoomForDetails.ts';
import { GroupChatPanel } from './group/GroupChatPanel.tsx';
import { GroupDetailsPanel } from './group/GroupDetailsPanel.tsx';
import { MissingGroup } from './group/MissingGroup.tsx';
import { useGroupThread } from './group/useGroupThread.ts';
import { DirectInboxSidebar } from './inbox/DirectInboxSidebar.tsx';
import { ListReadIssue } from './inbox/ListReadIssue.tsx';
import { MissingConversation } from './MissingConversation.tsx';
import { OfflineNotice } from './OfflineNotice.tsx';
import { useScreenKeys } from './useScreenKeys.ts';
import './DirectMessagesView.css';

/** Everybody whom the person writes with, and one of these conversations. */
export function DirectMessagesView({ conversationId, groupId, userId }: PlaceOf<'directMessages'>) {
  const { t } = useTranslation('messaging');
  const shell = useShell();
  const { navigation, use } = shell;
  const known = useStoreValue(use(directConversations));
  const isLost = useLostSight();
  const conversations = useMemo(
    () => (isLost ? known.map(conversation => ({ ...conversation, participantStatus: 'offline' as const })) : known),
    [known, isLost],
  );
  const { groups, isAvailable } = useStoreValue(use(groupConversations));
  const open = conversations.find(({ id }) => id === conversationId);
  // Notices tell of groups as they tell of conversations between two.
  const openGroupId = groupId ?? groups?.find(({ id }) => id === conversationId)?.id;
  const openTalkId = openGroupId ?? open?.id;
  const group = useGroupThread(openGroupId);
  const search = useRef<HTMLInputElement>(null);
  useScreenKeys(search);
  const back = useRef<HTMLButtonElement>(null);
  const hasRoom = useStoreValue(hasRoomForDetails);
  const frame = useResponsiveLayout();
  const layout = frame !== 'desktop' ? frame : hasRoom ? 'wide' : 'medium';
  const [areDetailsOpen, setDetailsOpen] = useState(layout === 'wide');
  // Another conversation, or another width, begins anew.
  const scene = `${layout} ${openTalkId}`;
  const [knownScene, setKnownScene] = useState(scene);
  if (scene !== knownScene) {
    setKnownScene(scene);
    // Nobody asked for what would suddenly lie above the conversation.
    setDetailsOpen(layout === 'wide');
  }
  const isCompact = layout === 'compact';
  // There is room for the list or for what was chosen from it.
  const isAlone = isCompact && (conversationId ?? openGroupId ?? userId) !== undefined;
  const wasAlone = useRef(false);
  useEffect(() => {
    if (isAlone) focusAfterFrame(back.current);
    else if (wasAlone.current) focusAfterFrame(search.current);
    wasAlone.current = isAlone;
  }, [isAlone]);

  const details = { areDetailsOpen, onToggleDetails: () => setDetailsOpen(!areDetailsOpen) };
  function closeDetails() {
    setDetailsOpen(false);
    const toggle = document.getElementById('dm-info-toggle');
    // Below a dialog nothing takes the focus before that has gone.
    if (isCompact || frame === 'medium') focusAfterFrame(toggle);
    else toggle?.focus();
  }
  const isOpen = openTalkId !== undefined;
  const content = () => {
    if (group) return <GroupChatPanel key={group.id} group={group} {...details} />;
    if (openGroupId) return <MissingGroup groupId={openGroupId} />;
    if (open) return <DirectChatPanel key={open.id} conversation={open} {...details} />;
    if (conversationId || userId) return <MissingConversation conversationId={conversationId} userId={userId} />;
    return (
      <EmptyRoom
        scene="letterbox"
        title={t('redesign.noSelectionTitle')}
        text={t('redesign.noSelectionBody')}
        kind="primary"
        verb={t('redesign.newMessage')}
        onAct={() => void navigation.open({ view: 'friends', isToWrite: true })}
      >
        {/* Browsers keep these keys for themselves. */}
        {!isWebRuntime() && <small className="direct-shortcut">{t('redesign.noSelectionShortcut')}</small>}
      </EmptyRoom>
    );
  };
  return (
    <>
      {!isAlone && (
        <DirectInboxSidebar
          conversations={conversations}
          groups={isAvailable ? (groups ?? []) : undefined}
          openId={openTalkId}
          searchRef={search}
        />
      )}
      <Page
        ref={takeLostFocus}
        tabIndex={-1}
        label={group?.name ?? open?.participantName ?? t('view.aria')}
        className="direct-page"
        data-dm-layout={isOpen ? 'open' : 'closed'}
        data-dm-no-selection={!isOpen}
        data-dm-quick-switch={true}
        data-dm-new-message={isOpen || undefined}
        hidden={isCompact && !isAlone}
        data-file-drop
      >
        {isAlone && (
          <IconButton
            ref={back}
            icon="chevronLeft"
            label={t('sidebar.aria')}
            className="direct-back"
            onClick={() => navigation.open('directMessages')}
          />
        )}
        <OfflineNotice openId={openTalkId} />
        {/* Otherwise the list beside it says so. */}
        {isAlone && group && <ListReadIssue />}
        {content()}
      </Page>
      {areDetailsOpen && group && <GroupDetailsPanel key={group.id} group={group} onClose={closeDetails} />}
      {areDetailsOpen && open && !openGroupId && (
        <DirectDetailsPanel key={open.id} conversation={open} onClose={closeDetails} />
      )}
    </>
  );
}
