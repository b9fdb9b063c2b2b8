import { useCallback, useEffect } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { LiveVideo } from '#voice/pictures/LiveVideo.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';

interface StreamPictureProps {
  /** Of the broadcaster's screen. */
  shareId: string;
  label: string;
  /** It has to stay the same function. */
  onPlaying(isPlaying: boolean): void;
}

/** The screen that the broadcaster shows. Of several in the room it is the one that is received. */
export function StreamPicture({ shareId, label, onPlaying }: StreamPictureProps) {
  const { use } = useShell();
  const voice = use(voiceSession);
  useEffect(() => {
    voice.service?.setFocusedScreenShare(shareId);
    return () => void voice.service?.setFocusedScreenShare(null);
  }, [voice, shareId]);
  useEffect(() => closeLostWindow, []);
  const attach = useCallback(
    (video: HTMLVideoElement) => {
      const tell = ({ type }: Event) => onPlaying(type === 'playing');
      const changes = ['playing', 'emptied', 'error'] as const;
      for (const change of changes) video.addEventListener(change, tell);
      const detach = voice.service?.attachScreenShareVideo(shareId, video);
      return () => {
        for (const change of changes) video.removeEventListener(change, tell);
        detach?.();
        onPlaying(false);
      };
    },
    [voice, shareId, onPlaying],
  );
  return <LiveVideo attach={attach} label={label} />;
}

/** A picture that floats over other windows outlives its page, also one that only lies below another, and stands still. */
function closeLostWindow() {
  const floating = document.pictureInPictureElement;
  if (floating && !(floating.isConnected && floating.checkVisibility()))
    document.exitPictureInPicture().catch(() => {});
}
