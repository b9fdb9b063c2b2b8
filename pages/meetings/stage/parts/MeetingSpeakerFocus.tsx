import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { useReceivedCameras } from '#voice/pictures/useReceivedCameras.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingScreen } from '../../screen/meetingScreen.ts';
import { useMeetingActiveSpeaker } from '../useMeetingActiveSpeaker.ts';
import { Pager } from './Pager.tsx';
import { Seats } from './Seats.tsx';
import { usePages } from './usePages.ts';

const inStrip = 7;

/** One person large: whom somebody has pinned, else whoever speaks. */
export function MeetingSpeakerFocus({ people }: { people: readonly MeetingParticipant[] }) {
  const pinned = useShellValue(
    shell => shell.use(meetingScreen),
    ({ focusedIdentity }) => focusedIdentity,
  );
  const speaker = useMeetingActiveSpeaker(people);
  const lead = people.find(({ identity }) => identity === pinned) ?? speaker;
  const pages = usePages(
    people.filter(person => person !== lead),
    inStrip,
  );
  const shown = lead ? [lead.identity, ...pages.shown] : pages.shown;
  useReceivedCameras(shown, { large: lead?.identity });
  return (
    <>
      <Seats identities={shown} arrangement="lead" />
      <Pager pages={pages} />
    </>
  );
}
