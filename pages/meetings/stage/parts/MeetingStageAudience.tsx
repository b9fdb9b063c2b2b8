import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useReceivedCameras } from '#voice/pictures/useReceivedCameras.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { isOnStage } from '../../model/roles.ts';
import { useMeetingActiveSpeaker } from '../useMeetingActiveSpeaker.ts';
import { Audience } from './Audience.tsx';
import { Pager } from './Pager.tsx';
import { Seats } from './Seats.tsx';
import { usePages } from './usePages.ts';

const mostBeside = 4;

/** Those who speak, in front of those who listen. */
export function MeetingStageAudience({ people }: { people: readonly MeetingParticipant[] }) {
  const { t } = useTranslation('meetings');
  const speakers = people.filter(({ role }) => isOnStage(role));
  const lead = useMeetingActiveSpeaker(speakers);
  const pages = usePages(
    speakers.filter(person => person !== lead),
    mostBeside,
  );
  const audience = people.filter(({ role }) => !isOnStage(role));
  const shown = lead ? [lead.identity, ...pages.shown] : [];
  useReceivedCameras(shown, { large: lead?.identity });
  return (
    <>
      {lead ? (
        <Seats identities={shown} arrangement="podium" />
      ) : (
        <EmptyRoom scene="microphone" title={t('stage.ready')} text={t('stage.waiting')} />
      )}
      <Pager pages={pages} />
      {audience.length > 0 && <Audience people={audience} />}
    </>
  );
}
