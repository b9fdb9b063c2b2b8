import { bridge } from '#core/bridge/bridge.ts';
import { openCallWindow } from '#voice/calls/openCallWindow.ts';
import type { WindowProps } from '../frame/PersonsWindow.tsx';
import { CallPictures } from './CallPictures.tsx';
import { CallTile } from './CallTile.tsx';
import { CallWindow } from './CallWindow.tsx';
import { RoomControls } from './RoomControls.tsx';

/** Who is in the call, and who speaks. What somebody shows comes up here too. */
export const VoiceWindow = (props: WindowProps) => (
  <CallWindow {...props}>
    {(room, onControl) => (
      <>
        {room.pictures.length ? (
          <CallPictures room={room} />
        ) : (
          <div className="companion-call-people">
            {room.people.map(person => (
              <CallTile key={person.userId} person={person} />
            ))}
          </div>
        )}
        <RoomControls
          room={room}
          onControl={action => {
            onControl(action);
            if (action !== 'toggleCamera' || room.cameraEnabled) return;
            // Whoever shows themselves wants to see the others too: there, and not in two windows of one call.
            openCallWindow('video', room.id);
            void bridge()?.companion?.closeCurrent();
          }}
        />
      </>
    )}
  </CallWindow>
);
