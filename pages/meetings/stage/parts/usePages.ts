import { useRef, useState } from 'react';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { keepSpeakersInView } from './keepSpeakersInView.ts';

export interface Pages {
  /** Who is on the page that is shown. */
  readonly shown: readonly string[];
  readonly page: number;
  readonly count: number;
  turn(by: number): void;
}

/** Divides people among as many pages as they need. */
export function usePages(people: readonly MeetingParticipant[], perPage: number): Pages {
  const order = useRef<readonly string[]>([]);
  const [wanted, setPage] = useState(0);
  order.current = keepSpeakersInView(order.current, people, perPage);
  const count = Math.max(1, Math.ceil(people.length / perPage));
  const page = Math.min(wanted, count - 1);
  return {
    shown: order.current.slice(page * perPage, (page + 1) * perPage),
    page,
    count,
    turn: by => setPage(page + by),
  };
}
