import { type ReactNode, useEffect } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CompanionFrame } from '../frame/CompanionFrame.tsx';
import { PersonsWindow, type WindowProps } from '../frame/PersonsWindow.tsx';
import { WhenLent } from '../frame/WhenLent.tsx';
import { callFeature, lentRoom } from './callFeature.ts';
import type { RoomAction, RunningRoom } from './runningRoom.ts';
import './CallWindow.css';

interface CallWindowProps extends WindowProps {
  children: (room: RunningRoom, onControl: (action: RoomAction) => void) => ReactNode;
}

/** A window on where the person talks. It goes with the call; closing it leaves the call as it is. */
export const CallWindow = ({ features, children, ...rest }: CallWindowProps) => (
  <PersonsWindow {...rest} features={[...features, callFeature]}>
    <Call>{children}</Call>
  </PersonsWindow>
);

function Call({ children }: Pick<CallWindowProps, 'children'>) {
  const { t } = useTranslation('voice');
  const lent = useShell().use(lentRoom);
  const standing = useStoreValue(lent);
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
              {children(room, action => void lent.act('control', action))}
            </section>
          )
        }
      </WhenLent>
    </CompanionFrame>
  );
}
