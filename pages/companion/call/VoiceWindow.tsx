import { useEffect } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { StageTile } from '#ui/stage/StageTile.tsx';
import { CompanionFrame } from '../frame/CompanionFrame.tsx';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { WhenLent } from '../frame/WhenLent.tsx';
import { useLent } from '../lending/useLent.ts';
import { RoomControls } from './RoomControls.tsx';
import { runningRoom } from './runningRoom.ts';
import './VoiceWindow.css';

/** Who is in the call, and who speaks. Closing the window leaves the call as it is. */
export const VoiceWindow = (props: WindowProps) => (
  <PersonsWindow {...props}>
    <Call />
  </PersonsWindow>
);

function Call() {
  const { t } = useTranslation('voice');
  const { standing, act } = useLent(runningRoom);
  const isOver = standing.status === 'there' && standing.state === null;
  useEffect(() => {
    if (isOver) void bridge()?.companion?.closeCurrent();
  }, [isOver]);
  const name = standing.status === 'there' ? standing.state?.name : undefined;
  return (
    <CompanionFrame title={name || t('bar.channelFallback')}>
      <WhenLent standing={standing}>
        {room =>
          room && (
            <section className="companion-call" aria-label={t('bar.aria')}>
              <div>
                {room.people.map(person => (
                  <StageTile
                    key={person.userId}
                    member={person}
                    speaking={person.isSpeaking}
                    muted={person.isMuted}
                    status={t(person.isSpeaking ? 'room.speaking' : person.isMuted ? 'room.muted' : 'room.connected')}
                  />
                ))}
              </div>
              <RoomControls room={room} onControl={action => void act('control', action)} />
            </section>
          )
        }
      </WhenLent>
    </CompanionFrame>
  );
}
