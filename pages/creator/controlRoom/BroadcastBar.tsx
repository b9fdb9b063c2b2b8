import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { preparedBroadcast } from '#live/broadcast/preparedBroadcast.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { roomControls } from '#voice/rooms/roomControls.ts';
import { useRoomState } from '#voice/rooms/useRoomState.ts';
import { goLiveText } from '../goLive/goLiveText.ts';
import './BroadcastBar.css';

const loadDialog = async () => (await import('./EndBroadcastDialog.tsx')).EndBroadcastDialog;

/** The person's own broadcast, at hand while they look at something else. */
export function BroadcastBar({ compact = false }: { compact?: boolean }) {
  const { t } = goLiveText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const { use, navigation, dialogs } = useShell();
  const broadcast = useStoreValue(use(preparedBroadcast));
  const { muted, canUseCamera, cameraEnabled, isReturning, roomContext } = useRoomState();
  const { toggleMute, toggleCamera } = use(roomControls);
  if (!broadcast) return null;
  const { id } = broadcast;
  const open = () => void navigation.open({ view: 'live', studioSessionId: id });
  const end = () => dialogs.open(loadDialog, { liveSessionId: id });
  return (
    <section className="creator-bar" data-compact={compact || undefined} aria-label={t('note.live')}>
      {compact ? (
        <IconButton icon="live" label={t('bar.open')} filled onClick={open} />
      ) : (
        <button type="button" onClick={open}>
          <Icon name="live" size={18} filled />
          <span>
            <strong>{t('note.live')}</strong>
            <small>{isReturning ? tVoice('bar.reconnecting') : roomContext?.communityName}</small>
          </span>
        </button>
      )}
      <div>
        <IconButton
          icon={muted ? 'micOff' : 'microphone'}
          label={tVoice(muted ? 'bar.unmute' : 'bar.mute')}
          on={muted}
          onClick={toggleMute}
        />
        {canUseCamera && (
          <IconButton
            icon="camera"
            className="creator-bar-sends"
            label={tVoice(cameraEnabled ? 'bar.cameraOff' : 'bar.cameraOn')}
            on={cameraEnabled}
            onClick={toggleCamera}
          />
        )}
        <IconButton icon="close" label={t('end.verb')} onClick={end} />
      </div>
    </section>
  );
}
