/*
 * Draws the bar of buttons over a stream's picture. It keeps no state: what is pressed or silent
 * comes in through the props, and each click goes back out through a callback. A callback that is
 * undefined takes its button away, so the caller decides what a person may do. In full screen only
 * sound, the full screen button and leaving remain.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Slider } from '#ui/choices/Slider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { moveInToolbar } from '#ui/layout/moveInToolbar.ts';
import type { ChatPanel } from './useChatPanel.ts';
import type { WatchSound } from './useWatchSound.ts';

interface LiveWatchControlsProps {
  /** Undefined for the broadcaster, who hears their own screen anyway. */
  sound: WatchSound | undefined;
  /**
   * Its button is hidden in full screen.
   */
  chat: ChatPanel;
  isFullScreen: boolean;
  /**
   * Undefined where the browser can't show the player in full screen.
   */
  onFullScreen: (() => void) | undefined;
  /**
   * Undefined until there is a playing picture that can be taken out of the page.
   */
  onPictureInPicture: (() => void) | undefined;
  onReport: (() => void) | undefined;
  /** Undefined for the broadcaster: to leave this page doesn't end what they show. */
  onLeave: (() => void) | undefined;
}

/** Lies on the picture while somebody moves the pointer there. */
export function LiveWatchControls({ sound, chat, isFullScreen, onFullScreen, ...on }: LiveWatchControlsProps) {
  const { t } = useTranslation('live');
  return (
    <div className="live-player-bar" role="toolbar" aria-label={t('controls.toolbarAria')} onKeyDown={moveInToolbar}>
      <div className="live-player-volume">{sound && <Sound sound={sound} />}</div>
      {!isFullScreen && (
        <IconButton
          icon="chat"
          label={t(chat.isOpen ? 'controls.hideChat' : 'controls.showChat')}
          pressed={chat.isOpen}
          data-opens-aside
          onClick={chat.toggle}
        />
      )}
      {on.onPictureInPicture && !isFullScreen && (
        <IconButton icon="companion" label={t('controls.pip')} onClick={on.onPictureInPicture} />
      )}
      {onFullScreen && (
        <IconButton
          icon={isFullScreen ? 'minimize' : 'maximize'}
          label={t('controls.fullscreen')}
          pressed={isFullScreen}
          onClick={onFullScreen}
        />
      )}
      {on.onReport && !isFullScreen && <IconButton icon="flag" label={t('controls.report')} onClick={on.onReport} />}
      {on.onLeave && (
        <IconButton icon="logout" className="live-player-leave" label={t('controls.leave')} onClick={on.onLeave} />
      )}
    </div>
  );
}

/**
 * Mute button and slider share one WatchSound, so both show the same state. The volume runs from 0
 * to 1 in steps of 0.01 and is read out as a percentage: 0.35 becomes 35%.
 */
function Sound({ sound }: { sound: WatchSound }) {
  const { t } = useTranslation('live');
  return (
    <>
      <IconButton
        icon={sound.isSilent ? 'volumeOff' : 'voice'}
        label={t(sound.isSilent ? 'controls.unmute' : 'controls.mute')}
        on={sound.isSilent}
        filled
        onClick={sound.toggle}
      />
      <Slider
        aria-label={t('controls.volumeAria')}
        min={0}
        max={1}
        step={0.01}
        format={{ style: 'percent' }}
        value={sound.volume}
        onChange={sound.change}
      />
    </>
  );
}
