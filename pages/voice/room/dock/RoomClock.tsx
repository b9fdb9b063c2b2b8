import { useEffect, useState } from 'react';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { writeDuration } from '#ui/media/writeDuration.ts';
import { roomClock } from '../../rooms/roomClock.ts';

/** How long the person has been in the room. */
export function RoomClock() {
  const since = useShellValue(
    shell => shell.use(roomClock),
    value => value,
  );
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return (
    <span className="voice-clock" role="timer">
      {writeDuration((now - (since ?? now)) / 1000).padStart(5, '0')}
    </span>
  );
}
