import type { MeetingParticipant } from '../model/meetingSnapshot.ts';
import { Pager } from './Pager.tsx';
import { Seats } from './Seats.tsx';
import { usePages } from './usePages.ts';
import { useReceivedCameras } from './useReceivedCameras.ts';

const perPage = 12;

/** Everybody as large as everybody else. */
export function GridLayout({ people }: { people: readonly MeetingParticipant[] }) {
  const pages = usePages(people, perPage);
  useReceivedCameras(pages.shown);
  return (
    <>
      <Seats identities={pages.shown} />
      <Pager pages={pages} />
    </>
  );
}
