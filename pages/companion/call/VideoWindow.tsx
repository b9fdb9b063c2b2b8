import { useCallback, useEffect } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { WindowProps } from '../frame/PersonsWindow.tsx';
import { CallPictures } from './CallPictures.tsx';
import { CallWindow } from './CallWindow.tsx';
import { RoomControls, type RoomControlsProps } from './RoomControls.tsx';

const loadPicker = async () => (await import('#voice/sharing/ScreenSharePickerModal.tsx')).ScreenSharePickerModal;

/** What people show in the call, with room for it, and the way to share a screen. */
export const VideoWindow = (props: WindowProps) => (
  <CallWindow {...props}>
    {(room, onControl) => (
      <>
        <CallPictures room={room} />
        <SharingControls room={room} onControl={onControl} />
      </>
    )}
  </CallWindow>
);

function SharingControls(props: Pick<RoomControlsProps, 'room' | 'onControl'>) {
  const { dialogs } = useShell();
  const share = useCallback(() => void dialogs.open(loadPicker, {}), [dialogs]);
  useEffect(() => {
    // The host lists what can be shown only for a window that is seen, so whoever asks for it is led here.
    if (new URLSearchParams(location.search).get('screenShare') === 'true') share();
    return bridge()?.companion?.onSync(({ topic }) => topic === 'screen-share-request' && share());
  }, [share]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was meant for one room is shown in no other
  useEffect(() => dialogs.closeAll, [dialogs, props.room.id]);
  return <RoomControls {...props} onShare={share} />;
}
