import { useCallback, useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import type { WindowProps } from '../frame/PersonsWindow.tsx';
import { arrangePictures } from './arrangePictures.ts';
import { CallTile } from './CallTile.tsx';
import { CallWindow } from './CallWindow.tsx';
import { lentRoom } from './callFeature.ts';
import { RoomControls, type RoomControlsProps } from './RoomControls.tsx';
import { usePictures } from './usePictures.ts';

const loadPicker = async () => (await import('#voice/sharing/ScreenPicker.tsx')).ScreenPicker;

/** What people show in the call: one large, the others in a row. */
export const VideoWindow = (props: WindowProps) => (
  <CallWindow {...props}>{(room, onControl) => <Pictures room={room} onControl={onControl} />}</CallWindow>
);

function Pictures({ room, onControl }: Pick<RoomControlsProps, 'room' | 'onControl'>) {
  const { use, dialogs } = useShell();
  const { act } = use(lentRoom);
  const [chosenId, choose] = useState<string>();
  const { screen, large, row, wanted } = arrangePictures(room, chosenId);
  const receive = useCallback((ids: string[], offer: string) => act('passPictures', ids, offer), [act]);
  const streams = usePictures(wanted, receive);
  const cameraOf = (userId: string) =>
    streams.get(room.pictures.find(one => !one.isScreen && one.userId === userId)?.id ?? '');

  const share = useCallback(() => void dialogs.open(loadPicker, {}), [dialogs]);
  useEffect(() => {
    // The host lists what can be shown only for a window that is seen, so whoever asks for it is led here.
    if (new URLSearchParams(location.search).get('screenShare') === 'true') share();
    return bridge()?.companion?.onSync(({ topic }) => topic === 'screen-share-request' && share());
  }, [share]);
  const screenStream = screen && streams.get(screen.id);
  return (
    <>
      <div className="companion-call-pictures">
        {screenStream ? (
          <CameraPicture stream={screenStream} label={screen.name} />
        ) : (
          large && <CallTile person={large} picture={cameraOf(large.userId)} />
        )}
        <div>
          {row.map(person => (
            <CallTile
              key={person.userId}
              person={person}
              picture={cameraOf(person.userId)}
              onClick={() => choose(person.userId)}
            />
          ))}
        </div>
      </div>
      <RoomControls room={room} onControl={onControl} onShare={share} />
    </>
  );
}
