import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { CameraPicture } from '../pictures/CameraPicture.tsx';
import { useRoomState } from '../rooms/useRoomState.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { CallControls } from './CallControls.tsx';
import { useCall } from './useCall.ts';
import './CallPanel.css';

/**
 * The call at hand while the person looks at something else than its conversation. It stands in the sidebar, where it
 * covers nothing; the compact one has room for a face and icons only.
 */
export function CallPanel({ compact = false }: { compact?: boolean }) {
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
  const picture = !compact && isInRoom && pictures.find(({ isLocal }) => !isLocal);
  const openConversation = () =>
    void openDeepLink(shell, { type: 'directMessage', conversationId: call.conversationId });
  return (
    <section className="voice-panel" aria-label={t('call.direct')} data-compact={compact || undefined}>
      {picture && <CameraPicture stream={picture.stream} label={picture.participantName} />}
      <button type="button" aria-label={compact ? other.displayName : undefined} onClick={openConversation}>
        <MemberAvatar userId={other.userId} displayName={other.displayName} size={34} imageAlt="" />
        {!compact && (
          <span>
            <strong>{other.displayName}</strong>
            <small>
              {isReturning ? t('panel.reconnecting') : <RunningTime since={call.connectedAt ?? call.startedAt} />}
            </small>
          </span>
        )}
      </button>
      <div>
        <CallControls isInRoom={isInRoom} compact={compact} />
      </div>
    </section>
  );
}
