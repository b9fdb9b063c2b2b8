import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { isInRoom } from '#voice/rooms/isInRoom.ts';
import { findRoomScreen, returnToRoom } from '#voice/rooms/returnToRoom.ts';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { useOwnShare } from '#voice/rooms/useOwnShare.ts';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import './HomeVoiceMiniCard.css';

const mostFaces = 5;

/** The room that the person is in, with the faces of the others. */
export function HomeVoiceMiniCard() {
  const { t } = useTranslation('feed');
  const { t: tVoice } = useTranslation('voice');
  const shell = useShell();
  const controls = shell.use(roomControls);
  const { roomContext: room, muted, deafened, canSpeak, isReturning } = useRoomState();
  const { isSharing, canShare } = useOwnShare();
  const people = useShellValue(
    ({ use }) => use(voiceSession),
    snapshot => (isInRoom(snapshot, snapshot.roomContext?.channelId ?? '') ? snapshot.participants : undefined),
  );
  const sharer = useShellValue(
    ({ use }) => use(voiceSession),
    ({ screenShares, waitingScreens }) =>
      [...screenShares.filter(({ isLocal }) => !isLocal), ...waitingScreens][0]?.participantName,
  );
  if (!room?.communityId || !people) return null;
  function describe() {
    if (isSharing) return tVoice('bar.screenSharing');
    return isReturning ? tVoice('bar.reconnecting') : t('companion.voiceReady');
  }
  return (
    <section className="feed-voice" aria-label={t('companion.voiceAria')}>
      <p>
        <Icon name="voice" size={18} filled />
        {isReturning ? tVoice('bar.reconnecting') : t('homeRails.inRoom')}
        <span>{people.length}</span>
      </p>
      <button type="button" onClick={() => returnToRoom(shell, room)}>
        <strong>{room.channelName ?? tVoice('bar.channelFallback')}</strong>
        <small>{room.communityName ?? t('companion.communityFallback')}</small>
        {sharer && <small>{t('homeRails.sharing', { name: sharer })}</small>}
      </button>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
      <div role="group" aria-label={describe()}>
        {people.slice(0, mostFaces).map(({ identity, name, isLocal, isSpeaking }) => (
          <span key={identity} data-tooltip={isLocal ? t('homeRails.you') : name || t('homeRails.participant')}>
            <MemberAvatar userId={identity} displayName={name} size={28} speaking={isSpeaking} />
          </span>
        ))}
        {people.length > mostFaces && <small>+{people.length - mostFaces}</small>}
        <span className="feed-voice-tools">
          <IconButton
            icon={muted ? 'micOff' : 'microphone'}
            label={tVoice(muted ? 'bar.unmute' : 'bar.mute')}
            on={muted}
            aria-disabled={!canSpeak && muted}
            size="s"
            onClick={controls.toggleMute}
          />
          <IconButton
            icon={deafened ? 'volumeOff' : 'headphones'}
            label={tVoice(deafened ? 'bar.undeafen' : 'bar.deafen')}
            on={deafened}
            size="s"
            onClick={controls.toggleDeafen}
          />
          {canShare && (
            <IconButton
              icon="screen"
              label={tVoice(isSharing ? 'room.stopSharing' : 'bar.shareScreen')}
              on={isSharing}
              size="s"
              onClick={controls.toggleSharing}
            />
          )}
          <IconButton
            icon="phoneOff"
            label={tVoice(findRoomScreen(shell) ? 'connectedMeeting.leave' : 'bar.leave')}
            size="s"
            onClick={controls.leave}
          />
        </span>
      </div>
    </section>
  );
}
