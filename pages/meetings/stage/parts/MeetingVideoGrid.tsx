import { useReceivedCameras } from '#voice/pictures/useReceivedCameras.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { Pager } from './Pager.tsx';
import { Seats } from './Seats.tsx';
import { usePages } from './usePages.ts';

const perPage = 12;

/** Everybody as large as everybody else. */
export function MeetingVideoGrid({ people }: { people: readonly MeetingParticipant[] }) {
  const pages = usePages(people, perPage);
  useReceivedCameras(pages.shown);
  return (
    <>
      <Seats identities={pages.shown} />
      <Pager pages={pages} />
    </>
  );
}
