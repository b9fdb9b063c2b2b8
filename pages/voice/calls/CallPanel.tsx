import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { useRoomState } from '../rooms/useRoomState.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { CallClock } from './CallClock.tsx';
import { CallControls } from './CallControls.tsx';
import { CallPicture } from './CallPicture.tsx';
import { useCall } from './useCall.ts';
import './CallPanel.css';

/** The call at hand while the person looks at something else than its conversation. */
export function CallPanel() {
  const { t } = useTranslation('voice');
  const shell = useShell();
  const { isReturning } = useRoomState();
  const pictures = useShellValue(
    ({ use }) => use(voiceSession),
    ({ cameraTracks }) => cameraTracks,
  );
  const current = useCall();
  if (!current) return null;

  const { call, other, isInRoom } = current;
  const hasPictures = isInRoom && pictures.length > 0;
  const openConversation = () =>
    void openDeepLink(shell, { type: 'directMessage', conversationId: call.conversationId });
  return (
    <section className="voice-panel" aria-label={t('call.direct')} data-pictures={hasPictures}>
      {hasPictures && (
        <div className="voice-panel-pictures">
          {pictures.map(picture => (
            <CallPicture
              key={picture.id}
              stream={picture.stream}
              name={picture.participantName}
              isOwn={picture.isLocal}
            />
          ))}
        </div>
      )}
      <div className="voice-panel-line">
        <button type="button" onClick={openConversation}>
          <MemberAvatar userId={other.userId} displayName={other.displayName} size={38} imageAlt="" />
          <span>
            <strong>{other.displayName}</strong>
            <small>
              {isReturning ? t('panel.reconnecting') : <CallClock since={call.connectedAt ?? call.startedAt} />}
            </small>
          </span>
        </button>
        <CallControls isInRoom={isInRoom} />
      </div>
    </section>
  );
}
