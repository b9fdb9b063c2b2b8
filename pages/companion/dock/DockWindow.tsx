import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import type { CompanionPreferences, DockLayout } from '#contract/exchanges/companionExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import type { DirectConversation } from '#direct/records/directConversation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Count } from '#ui/controls/Count.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { Presence } from '#ui/people/Presence.tsx';
import { openCallWindow } from '#voice/calls/openCallWindow.ts';
import { type Calling, calling } from '../call/calling.ts';
import { RingCard } from '../call/RingCard.tsx';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { home } from '../home/home.ts';
import { tellFailure } from '../lending/tellFailure.ts';
import { useLent } from '../lending/useLent.ts';
import './DockWindow.css';

/** As many as fit into it, also beside somebody who rings. */
const most = { upright: { quiet: 8, ringing: 5 }, flat: { quiet: 5, ringing: 2 } };
const noCalls: Calling = { ring: null, talkId: undefined, isInRoom: false };
/** In milliseconds after the pointer has left. */
const pauses = { rail: 400, collapsed: 2_000 };

/** The latest conversations at the edge of the screen. */
export const DockWindow = (props: WindowProps) => (
  <PersonsWindow {...props}>
    <Dock />
  </PersonsWindow>
);

function Dock() {
  const { t } = useTranslation('messaging');
  const { t: tVoice } = useTranslation('voice');
  const { standing } = useLent(home);
  const { standing: calls, act } = useLent(calling);
  const { layout, edge, setLayout, onPointerEnter, onPointerLeave } = useDock();
  const { ring, talkId, isInRoom } = calls.status === 'there' ? calls.state : noCalls;
  // Above or below everything there is no room for names.
  const isFlat = edge === 'top' || edge === 'bottom';
  const room = most[isFlat ? 'flat' : 'upright'][ring ? 'ringing' : 'quiet'];
  const conversations = standing.status === 'there' ? standing.state.conversations.slice(0, room) : [];
  const isWide = layout === 'expanded';
  return (
    <nav
      className="companion-dock"
      aria-label={t('sidebar.title')}
      data-layout={layout}
      data-edge={edge}
      onPointerEnter={onPointerEnter}
      onPointerLeave={onPointerLeave}
    >
      {layout !== 'collapsed' && (
        <>
          {ring && <RingCard ring={ring} onAnswer={answer => void act('answer', answer)} />}
          {conversations.map(conversation => (
            <DockEntry key={conversation.id} conversation={conversation} isNamed={isWide}>
              {conversation.id === talkId ? (
                <IconButton
                  // Another button than the one that calls: a double press doesn't ring again.
                  key="leave"
                  className="companion-dock-leave"
                  size="s"
                  icon="phoneOff"
                  label={tVoice('panel.hangUp')}
                  onClick={() => void act('hangUp')}
                />
              ) : (
                <IconButton
                  size="s"
                  icon="phone"
                  label={t('companion.voiceCall')}
                  onClick={() => tellFailure(act('call', conversation.id, conversation.participantUserId))}
                />
              )}
            </DockEntry>
          ))}
          {isInRoom && talkId ? (
            <IconButton
              size="s"
              icon="phone"
              filled
              label={tVoice('bar.aria')}
              onClick={() => openCallWindow('voice', talkId)}
            />
          ) : (
            // Beside their names people choose whom they call.
            !isWide &&
            !isFlat && (
              <IconButton
                size="s"
                icon="phone"
                label={t('companion.voiceCall')}
                onClick={() => setLayout('expanded')}
              />
            )
          )}
          {!isFlat && (
            <IconButton
              size="s"
              icon={isWide ? 'minus' : 'dotsThree'}
              label={t(isWide ? 'companion.collapse' : 'redesign.more')}
              onClick={() => setLayout(isWide ? 'rail' : 'expanded')}
            />
          )}
          <IconButton
            size="s"
            icon="close"
            label={t('companion.closeWindow')}
            onClick={() => void bridge()?.companion?.closeCurrent()}
          />
        </>
      )}
    </nav>
  );
}

interface DockEntryProps {
  conversation: DirectConversation;
  isNamed: boolean;
  /** What else can be done with it, where there is room. */
  children: ReactNode;
}

function DockEntry({ conversation, isNamed, children }: DockEntryProps) {
  const { t } = useTranslation('messaging');
  const { id, participantUserId: userId, participantName: displayName, participantStatus, unreadCount } = conversation;
  return (
    <article className="companion-dock-entry">
      <button
        type="button"
        aria-label={displayName}
        data-tooltip={isNamed ? undefined : displayName}
        onClick={() => void bridge()?.companion?.openWindow({ type: 'chat', conversationId: id })}
      >
        <MemberAvatar member={{ userId, displayName }} size={36} imageAlt="">
          <Presence status={participantStatus} />
        </MemberAvatar>
        {isNamed && <span>{displayName}</span>}
        <Count value={unreadCount} label={t('list.unreadAria', { count: unreadCount })} />
      </button>
      {isNamed && children}
    </article>
  );
}

/** How wide the dock is: it makes itself small when nobody needs it, as far as the person wants that. */
function useDock() {
  const [wishes, setWishes] = useState<CompanionPreferences>();
  const [layout, show] = useState<DockLayout>('rail');
  const [isPointedAt, setPointedAt] = useState(false);
  useEffect(() => {
    const companion = bridge()?.companion;
    const read = () => void companion?.getPreferences().then(setWishes);
    read();
    return companion?.onSync(({ topic }) => topic === 'preferences' && read());
  }, []);

  function setLayout(next: DockLayout) {
    show(next);
    void bridge()?.companion?.setDockLayout(next);
  }
  const { smartCollapse, dockAutoHide, dockEdge } = wishes ?? {};
  // The host lays it out anew at another edge.
  const [lastEdge, setLastEdge] = useState(dockEdge);
  if (dockEdge !== lastEdge) {
    setLastEdge(dockEdge);
    show('rail');
  }
  const rest = useEffectEvent(setLayout);
  useEffect(() => {
    const next = dockAutoHide ? 'collapsed' : smartCollapse && layout === 'expanded' ? 'rail' : undefined;
    if (isPointedAt || !next || next === layout) return;
    const timer = setTimeout(rest, pauses[next], next);
    return () => clearTimeout(timer);
  }, [isPointedAt, layout, smartCollapse, dockAutoHide]);
  return {
    layout,
    edge: dockEdge,
    setLayout,
    onPointerEnter() {
      setPointedAt(true);
      if (layout === 'collapsed') setLayout('rail');
    },
    onPointerLeave: () => setPointedAt(false),
  };
}
