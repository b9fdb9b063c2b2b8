import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { voiceSession } from '../session/voiceSession.ts';
import { CallPicture } from './CallPicture.tsx';
import { directCalls } from './directCalls.ts';
import './CallPanel.css';

/** The call that goes on, at hand wherever the person is: who it is, how long already, and whether they are heard. */
export function CallPanel() {
  const { t } = useTranslation('voice');
  const shell = useShell();
  const { use, userId } = shell;
  const calls = use(directCalls);
  const session = use(voiceSession);
  const call = useStoreValue(calls, ({ active }) => active);
  const roomName = useStoreValue(session, ({ roomName }) => roomName);
  const isMuted = useStoreValue(session, ({ muted }) => muted);
  const hasCamera = useStoreValue(session, ({ cameraEnabled }) => cameraEnabled);
  const isReturning = useStoreValue(session, ({ status }) => status === 'reconnecting');
  const pictures = useStoreValue(session, ({ cameraTracks }) => cameraTracks);
  const other = call?.participants.find(person => person.userId !== userId);
  if (!call || !other) return null;

  const isInRoom = roomName === `direct-call:${call.id}`;
  async function change(answer: ReturnType<NonNullable<typeof session.service>['setMuted']> | undefined) {
    const result = await answer;
    if (result && !result.ok && !shell.hasEnded) pushFailure(result.error);
  }
  const openConversation = () =>
    void openDeepLink(shell, { type: 'directMessage', conversationId: call.conversationId });
  return (
    <section className="voice-panel" aria-label={t('call.direct')} data-pictures={isInRoom && pictures.length > 0}>
      {isInRoom && pictures.length > 0 && (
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
        {isInRoom ? (
          <>
            <IconButton
              icon={isMuted ? 'micOff' : 'microphone'}
              label={t(isMuted ? 'panel.unmute' : 'panel.mute')}
              pressed={isMuted}
              onClick={() => void change(session.service?.setMuted(!isMuted))}
            />
            <IconButton
              icon={hasCamera ? 'camera' : 'cameraOff'}
              label={t(hasCamera ? 'panel.cameraOff' : 'panel.cameraOn')}
              pressed={hasCamera}
              onClick={() => void change(session.service?.setCameraEnabled(!hasCamera))}
            />
          </>
        ) : (
          <Button size="s" onClick={() => void calls.rejoin()}>
            {t('panel.rejoin')}
          </Button>
        )}
        <IconButton
          className="voice-panel-end"
          icon="phoneOff"
          label={t('panel.hangUp')}
          onClick={() => void calls.hangUp()}
        />
      </div>
    </section>
  );
}

function CallClock({ since }: { since: string }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 1_000);
    return () => clearInterval(clock);
  }, []);
  const seconds = Math.max(0, Math.floor((now - Date.parse(since)) / 1_000));
  const two = (part: number) => String(part).padStart(2, '0');
  const hours = Math.floor(seconds / 3_600);
  return `${hours ? `${hours}:` : ''}${two(Math.floor(seconds / 60) % 60)}:${two(seconds % 60)}`;
}
