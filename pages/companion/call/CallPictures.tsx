import { useCallback, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CameraPicture } from '#voice/pictures/CameraPicture.tsx';
import { arrangePictures } from './arrangePictures.ts';
import { CallTile } from './CallTile.tsx';
import { lentRoom } from './callFeature.ts';
import type { RunningRoom } from './runningRoom.ts';
import { usePictures } from './usePictures.ts';

/** What people show in the call: one large, the others in a row. */
export function CallPictures({ room }: { room: RunningRoom }) {
  const { act } = useShell().use(lentRoom);
  const [chosenId, choose] = useState<string>();
  const { screen, large, row, wanted } = arrangePictures(room, chosenId);
  const receive = useCallback((ids: string[], offer: string) => act('passPictures', ids, offer), [act]);
  const streams = usePictures(wanted, receive);
  const cameraOf = (userId: string) =>
    streams.get(room.pictures.find(one => !one.isScreen && one.userId === userId)?.id ?? '');
  const screenStream = screen && streams.get(screen.id);
  return (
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
  );
}
