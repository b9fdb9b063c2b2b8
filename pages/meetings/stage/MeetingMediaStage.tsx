import { useEffect } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { useLastingScreens } from '#voice/pictures/useLastingScreens.ts';
import { availableMeetingLayouts, resolveMeetingLayout } from '../screen/layouts.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingScreenShareFocus } from './parts/MeetingScreenShareFocus.tsx';
import { MeetingSpeakerFocus } from './parts/MeetingSpeakerFocus.tsx';
import { MeetingStageAudience } from './parts/MeetingStageAudience.tsx';
import { MeetingVideoGrid } from './parts/MeetingVideoGrid.tsx';
import './MeetingMediaStage.css';

/** What one sees of a meeting. */
export function MeetingMediaStage() {
  const { t } = useTranslation('meetings');
  const screen = useShell().use(meetingScreen);
  const { layout: choice, panel } = useStoreValue(screen);
  const { people, screens, waitingScreens, context, capabilities } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({
      people: session.participants,
      screens: session.screenShares,
      waitingScreens: session.waitingScreens,
      context: session.context,
      capabilities: session.capabilities,
    }),
  );
  const screenShares = useLastingScreens(screens);
  const meeting = { screenShares, waitingScreens, context };
  const layout = resolveMeetingLayout(choice, meeting);
  // What somebody has chosen ends with the screen that it was about. Their menu says what they see.
  const isGone = !availableMeetingLayouts(meeting).includes(choice);
  useEffect(() => {
    if (isGone) screen.setLayout('auto');
  }, [screen, isGone]);
  // A screen that is on its way is in neither list, but then another one is.
  const hasScreens = screenShares.length + waitingScreens.length > 0;
  useEffect(() => {
    if (!hasScreens) screen.unpinScreen();
  }, [screen, hasScreens]);

  const isTalk = layout === 'grid' && !people.some(({ cameraEnabled }) => cameraEnabled);
  function draw() {
    if (layout === 'screen_share')
      return <MeetingScreenShareFocus shares={screenShares} waiting={waitingScreens} people={people} />;
    if (layout === 'stage') return <MeetingStageAudience people={people} />;
    // Whoever is alone with their camera on sees themselves.
    if (people.length <= 1 && !people[0]?.cameraEnabled) {
      return (
        <EmptyRoom
          scene="microphone"
          title={t('stage.ready')}
          text={t(people.length ? 'stage.readyHint' : 'stage.wait')}
          kind="primary"
          verb={capabilities.canInvite && panel !== 'info' ? t('invite.title') : undefined}
          onAct={() => screen.openPanel('info')}
        />
      );
    }
    return layout === 'speaker' ? <MeetingSpeakerFocus people={people} /> : <MeetingVideoGrid people={people} />;
  }
  return (
    <section className="meetings-view" aria-label={t(isTalk ? 'view.voice' : `view.${layout}`)}>
      {draw()}
    </section>
  );
}
