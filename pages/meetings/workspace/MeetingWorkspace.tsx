import { useDeferredValue, useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useReadNotices } from '#notifications/inbox/useReadNotices.ts';
import { attentionId } from '#shell/attention/attention.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { MeetingCaptionsOverlay } from '../captions/MeetingCaptionsOverlay.tsx';
import { useFollowedCaptions } from '../captions/useFollowedCaptions.ts';
import { MeetingControlDock } from '../controls/MeetingControlDock.tsx';
import { useMeetingShortcuts } from '../controls/useMeetingShortcuts.ts';
import { RaisedHands } from '../people/RaisedHands.tsx';
import { meetingAside, meetingEntry } from '../screen/meetingPlaces.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingMediaStage } from '../stage/MeetingMediaStage.tsx';
import { MeetingWaitingQueue } from '../waiting/MeetingWaitingQueue.tsx';
import { MeetingSkipLinks } from './MeetingSkipLinks.tsx';
import { MeetingTopBar } from './MeetingTopBar.tsx';
import './MeetingWorkspace.css';

/** A meeting takes the whole window: first the way in, then the people. */
export function MeetingWorkspace() {
  const { use, attention } = useShell();
  const screen = use(meetingScreen);
  const { context, isInside } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({ context: session.context, isInside: session.insideSince !== null }),
  );
  const roomId = context?.roomId;
  const sessionId = context?.sessionId;
  useEffect(() => {
    if (!roomId || !sessionId) return;
    screen.enter({ roomId, sessionId });
    attention.show(attentionId.meetingRoom(roomId), true);
    return () => attention.hide(attentionId.meetingRoom(roomId));
  }, [screen, attention, roomId, sessionId]);
  // Whoever is inside knows who has asked for them, and that they were let in.
  useReadNotices(notice => notice.context.meetingRoomId === roomId, isInside);
  return (
    <div className="meetings-window" data-single-keys>
      <MeetingTopBar meeting={isInside && context ? context : undefined} onMinimize={screen.putAside} />
      {isInside ? <Room /> : <SlotPlace slot={meetingEntry} props={{}} />}
    </div>
  );
}

function Room() {
  const { t } = useTranslation('meetings');
  const { use } = useShell();
  const screen = use(meetingScreen);
  const { panel, isFocusMode } = useStoreValue(screen);
  const { isReturning, doorOf } = useShellValue(
    shell => shell.use(meetingSession),
    ({ phase, capabilities, context }) => ({
      isReturning: phase !== 'connected',
      doorOf: capabilities.canAdmit ? context?.roomId : undefined,
    }),
  );
  const announcement = useMeetingShortcuts();
  useFollowedCaptions();
  const hasPanel = panel !== null && !isFocusMode;
  // Whoever comes back to a meeting, or into the next one, sees all of it.
  useEffect(() => () => screen.setFocusMode(false), [screen]);
  // Whoever arrives sees the people first.
  const hasArrived = useDeferredValue(true, false);
  function leave() {
    void use(meetingSession).service?.leave();
    screen.putAside();
  }
  return (
    <div className="meetings-body" data-aside={hasPanel || undefined}>
      <MeetingSkipLinks hasPanel={hasPanel} />
      <main
        id="meeting-media-stage"
        ref={takeLostFocus}
        className="meetings-room"
        tabIndex={-1}
        aria-label={t('view.label')}
        aria-describedby="meeting-keyboard-help"
      >
        {isReturning && (
          <p className="meetings-returning" role="status">
            {t('bar.reconnecting')}
          </p>
        )}
        <MeetingMediaStage />
        {doorOf && !(hasPanel && panel === 'people') && (
          <div className="meetings-askers">
            <RaisedHands onlyRequests />
            <MeetingWaitingQueue roomId={doorOf} />
          </div>
        )}
        <MeetingCaptionsOverlay asks={!hasPanel || panel !== 'captions'} />
        <MeetingControlDock onLeave={leave} />
        <div className="meetings-heard">
          <p id="meeting-keyboard-help">
            <Heard>{t('keys.help')}</Heard>
          </p>
          <p role="status">
            <Heard>{announcement}</Heard>
          </p>
        </div>
      </main>
      {hasPanel && <div className="meetings-side">{hasArrived && <SlotPlace slot={meetingAside} props={{}} />}</div>}
    </div>
  );
}
