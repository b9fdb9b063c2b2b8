import { useStoreValue } from '#core/state/useStoreValue.ts';
import { GroupAvatarStack } from '#direct/groups/GroupAvatarStack.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { CameraPicture } from '../../pictures/CameraPicture.tsx';
import { useRoomState } from '../../rooms/useRoomState.ts';
import { voiceSession } from '../../session/voiceSession.ts';
import { ownCall } from '../ownCall.ts';
import { CallControls } from './CallControls.tsx';
import { CallQuality } from './CallQuality.tsx';
import './DmActiveCallMiniPanel.css';

/**
 * The call at hand while the person looks at something else than its conversation. It stands in the sidebar, where it
 * covers nothing; the compact one has room for a face and icons only.
 */
export function DmActiveCallMiniPanel({ compact = false }: { compact?: boolean }) {
  const { t } = useTranslation('voice');
  const { t: tMessaging } = useTranslation('messaging');
  const { use, navigation } = useShell();
  const { isReturning } = useRoomState();
  const pictures = useShellValue(
    ({ use }) => use(voiceSession),
    ({ cameraTracks }) => cameraTracks,
  );
  const call = useStoreValue(use(ownCall));
  if (!call) return null;

  const { name, other, group, isInRoom, isAlone, isOutgoing, type } = call;
  const kind = tMessaging(type === 'video' ? 'redesign.videoCall' : 'redesign.voiceCall');
  const picture = !compact && isInRoom && pictures.find(({ isLocal }) => !isLocal);
  return (
    <section className="voice-panel" aria-label={t('call.activeNamed', { name })} data-compact={compact || undefined}>
      {picture && <CameraPicture stream={picture.stream} label={picture.participantName} />}
      <button
        type="button"
        aria-label={compact ? t('call.inCallNamed', { name }) : undefined}
        onClick={() => void navigation.open({ view: 'directMessages', ...call.place })}
      >
        {group && <GroupAvatarStack name={name} photoPath={group.photoPath} people={group.memberPreview} size={34} />}
        {other && <MemberAvatar userId={other.userId} displayName={name} size={34} imageAlt="" />}
        {!compact && (
          <span>
            <strong>{name}</strong>
            <small>{`${t(isOutgoing ? 'call.outgoing' : 'call.received')} · ${kind}`}</small>
            <small>
              {isReturning
                ? t('panel.reconnecting')
                : isAlone
                  ? t('call.alone')
                  : call.since && <RunningTime since={call.since} />}{' '}
              <CallQuality />
            </small>
          </span>
        )}
      </button>
      <div>
        <CallControls call={call} compact={compact} />
      </div>
    </section>
  );
}
