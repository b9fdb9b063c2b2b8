import { useRef } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { moveBetweenTiles } from '#ui/layout/moveBetweenTiles.ts';
import { useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { AvatarStack } from '#ui/people/AvatarStack.tsx';
import { CommunityMark } from '../../branding/CommunityArt.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { EventCover } from '../../events/EventCover.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import { EventBadge } from '../look/EventBadge.tsx';
import { EventLine } from '../look/EventLine.tsx';
import { useAttendees } from '../look/useAttendees.ts';
import './EventCards.css';

export interface EventChoiceProps {
  events: readonly CommunityEvent[];
  /** Its details lie beside the list. */
  chosenId: string | undefined;
  /** Of an event that repeats also a date that follows, and isn't planned yet. */
  onChoose(eventId: string, laterDate?: string): void;
}

/** As many as a card has room for. */
const mostFaces = 3;

export function EventCards({ events, chosenId, onChoose }: EventChoiceProps) {
  const communities = useStoreValue(useShell().use(communityStore));
  const grid = useRef<HTMLDivElement>(null);
  useOneTabStop(grid);
  const whoComes = useAttendees(events, mostFaces);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons hear the keys first
    <div ref={grid} className="communities-events-cards" onKeyDown={moveBetweenTiles}>
      {events.map(event => {
        const community = communities.find(({ id }) => id === event.communityId);
        return (
          <button
            key={event.id}
            type="button"
            data-arrow-stop
            data-cancelled={event.cancelledAt !== undefined}
            aria-current={event.id === chosenId || undefined}
            onClick={() => onChoose(event.id)}
          >
            <EventCover event={event}>
              {community && <CommunityMark community={community} size={30} />}
              <AvatarStack members={whoComes(event.id)} size={26} />
            </EventCover>
            <span>
              <b>{event.title}</b>
              <EventBadge event={event} />
            </span>
            <small>
              <EventLine event={event} />
            </small>
          </button>
        );
      })}
    </div>
  );
}
