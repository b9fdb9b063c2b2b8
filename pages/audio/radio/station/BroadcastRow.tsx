import { use } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { AudioCover } from '../../frame/AudioCover.tsx';
import { ReminderButton } from '../../reminders/ReminderButton.tsx';
import { BroadcastFacts } from '../parts/BroadcastFacts.tsx';
import { openBroadcast } from '../parts/radioPlace.ts';
import './BroadcastRow.css';

interface BroadcastRowProps {
  broadcast: RadioSession;
  /** Below the name of its day. */
  isDayKnown?: boolean | undefined;
}

/** One that is planned, or over. */
export function BroadcastRow({ broadcast, isDayKnown }: BroadcastRowProps) {
  const shell = useShell();
  const { title, status } = broadcast;
  return (
    <li className="audio-broadcast">
      <AudioCover audio={broadcast} />
      <div>
        <h4 aria-level={4 - use(HeadingLift)}>
          <button type="button" onClick={() => void openBroadcast(shell, broadcast)}>
            {title}
          </button>
        </h4>
        <BroadcastFacts broadcast={broadcast} namesHost isDayKnown={isDayKnown} />
      </div>
      {status === 'scheduled' && <ReminderButton broadcast={broadcast} />}
    </li>
  );
}
