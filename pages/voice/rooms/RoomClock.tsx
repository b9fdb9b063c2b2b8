import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { RunningTime } from '#ui/media/RunningTime.tsx';
import { roomClock } from './roomClock.ts';
import './RoomClock.css';

/** How long the person has been in the room. */
export function RoomClock() {
  const since = useShellValue(shell => shell.use(roomClock));
  return (
    <span className="voice-clock" role="timer">
      {since ? <RunningTime since={since} /> : '00:00'}
    </span>
  );
}
