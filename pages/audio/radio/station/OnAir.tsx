import { use } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import type { RadioSession } from '../../catalogue/audioRecords.ts';
import { BroadcastFacts } from '../parts/BroadcastFacts.tsx';
import { ListenButton } from '../parts/ListenButton.tsx';
import { openBroadcast } from '../parts/radioPlace.ts';
import './OnAir.css';

/** What the station sends now: the first thing that people see of it. */
export function OnAir({ broadcast }: { broadcast: RadioSession }) {
  const shell = useShell();
  const { id, title, description, coverUrl } = broadcast;
  return (
    <article className="audio-on-air">
      <PlaceCover seed={id} picture={coverUrl} height="page" />
      <div>
        <div>
          <h3 aria-level={3 - use(HeadingLift)}>
            <button type="button" onClick={() => void openBroadcast(shell, broadcast)}>
              {title}
            </button>
          </h3>
          {description && <p>{description}</p>}
          <BroadcastFacts broadcast={broadcast} namesHost />
        </div>
        <ListenButton broadcast={broadcast} />
      </div>
    </article>
  );
}
