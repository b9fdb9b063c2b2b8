import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { SharedScreen } from '#voice/pictures/SharedScreen.tsx';
import { useReceivedCameras } from '#voice/pictures/useReceivedCameras.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import type { VoiceMediaTrack, WaitingScreen } from '#voice/session/voiceSnapshot.ts';
import type { MeetingParticipant } from '../../model/meetingSessionSnapshot.ts';
import { meetingScreen } from '../../screen/meetingScreen.ts';
import { Pager } from './Pager.tsx';
import { Seats } from './Seats.tsx';
import { usePages } from './usePages.ts';

const inStrip = 6;

interface ScreenLayoutProps {
  shares: readonly VoiceMediaTrack[];
  /** They come as soon as somebody wants to see them. */
  waiting: readonly WaitingScreen[];
  people: readonly MeetingParticipant[];
}

/** What somebody shows, with the people in a row below it. */
export function MeetingScreenShareFocus({ shares, waiting, people }: ScreenLayoutProps) {
  const { use } = useShell();
  const { t } = useTranslation('meetings');
  const pages = usePages(people, inStrip);
  useReceivedCameras(pages.shown);
  const wanted = useShellValue(
    shell => shell.use(meetingScreen),
    ({ sharerIdentity }) => sharerIdentity,
  );
  const isWanted = ({ participantIdentity }: WaitingScreen) => participantIdentity === wanted;
  const awaited = waiting.find(isWanted)?.id;
  useEffect(() => {
    if (awaited || wanted === null) use(voiceSession).service?.setFocusedScreenShare(awaited ?? null);
  }, [use, awaited, wanted]);
  const share = shares.find(isWanted) ?? (awaited ? undefined : shares.at(-1));
  return (
    <>
      {share ? (
        <SharedScreen key={share.participantIdentity} share={share} />
      ) : (
        <div className="meetings-awaited-screen" role="status" aria-busy="true">
          <Icon name="screen" size="lg" />
          <strong>{t('stage.loadingShare')}</strong>
          <span>{t('stage.loadingShareHelp')}</span>
        </div>
      )}
      <ScreenChoice screens={[...shares, ...waiting]} shown={share?.participantIdentity ?? wanted} />
      <Seats identities={pages.shown} arrangement="strip" />
      <Pager pages={pages} />
    </>
  );
}

/** Leads to the others where several people show their screens. They keep their places. */
function ScreenChoice({ screens, shown }: { screens: readonly WaitingScreen[]; shown: string | null }) {
  const { t } = useTranslation('meetings');
  const screen = useShell().use(meetingScreen);
  const isPinned = useStoreValue(screen, ({ sharerIdentity }) => sharerIdentity !== null && sharerIdentity === shown);
  if (screens.length < 2) return null;
  const inOrder = screens.toSorted((one, other) => (one.participantIdentity < other.participantIdentity ? -1 : 1));
  return (
    <fieldset className="meetings-pager" aria-label={t('stage.screens')}>
      <span>{t('stage.pickShare')}</span>
      {inOrder.map(({ participantIdentity: identity, participantName: name }) => (
        <Button
          key={identity}
          kind={identity === shown ? 'soft' : 'quiet'}
          size="s"
          icon="screen"
          aria-pressed={identity === shown}
          onClick={() => screen.showScreenOf(identity)}
        >
          {name}
        </Button>
      ))}
      {shown && (
        <Button
          kind="quiet"
          size="s"
          icon="pin"
          aria-pressed={isPinned}
          onClick={() => (isPinned ? screen.unpinScreen() : screen.showScreenOf(shown))}
        >
          {t(isPinned ? 'stage.unpinShare' : 'stage.pinShare')}
        </Button>
      )}
    </fieldset>
  );
}
