import type { MessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { DockButton } from '#ui/stage/Dock.tsx';
import type { MeetingSessionSnapshot } from '../model/meetingSessionSnapshot.ts';
import { isOnStage } from '../model/roles.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { meetingControlService } from './meetingControlService.ts';

/** Shows the person's screen to the others. Whoever may not do that reads who can change it. */
export function ShareButton() {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  const { toggleSharing } = useShell().use(meetingControlService);
  const { isSharing, barrier } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({ isSharing: session.screenSharing, barrier: findBarrier(session) }),
  );
  const reason = barrier && t(barrier, { allow: t('person.allowScreen') });
  return (
    <DockButton
      icon="screen"
      label={tVoice('room.share')}
      aria-label={tVoice(isSharing ? 'room.stopSharing' : 'bar.shareScreen')}
      aria-keyshortcuts="S"
      data-meeting-shortcut-action="screen-share"
      state={isSharing ? 'on' : undefined}
      {...(reason && { 'aria-disabled': true, 'aria-description': reason, 'data-tooltip': reason })}
      onClick={toggleSharing}
    />
  );
}

function findBarrier(session: MeetingSessionSnapshot): MessageKey<'meetings'> | undefined {
  const { capabilities, screenSharing, participants, context } = session;
  if (capabilities.canShareScreen || screenSharing) return undefined;
  // Nobody can forbid it to a host but the room itself.
  if (participants.some(({ role, screenShareAllowed }) => role === 'host' && !screenShareAllowed)) return 'share.never';
  const own = participants.find(({ isLocal }) => isLocal);
  return context?.roomMode === 'stage' && own && !isOnStage(own.role) ? 'share.fromStage' : 'share.askHost';
}
