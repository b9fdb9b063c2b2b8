import { useAppConnectivity } from '#core/network/useAppConnectivity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { meetingCaptionsService } from '../captions/meetingCaptionsService.ts';
import { liveWords } from '../session/liveWords.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** Says what the others hear and see of the person right now. Without a network nobody knows. */
export function MeetingMediaPrivacyChips() {
  const { t } = useTranslation('meetings');
  const isOffline = useAppConnectivity() === 'offline';
  const { isHeard, isSeen, isSharing } = useShellValue(
    shell => shell.use(meetingSession),
    ({ participants, muted, cameraEnabled, screenSharing }) => {
      const hasOthers = participants.some(({ isLocal }) => !isLocal);
      return {
        isHeard: hasOthers && !muted,
        isSeen: hasOthers && cameraEnabled,
        isSharing: hasOthers && screenSharing,
      };
    },
  );
  const isWrittenDown = useShellValue(
    shell => shell.use(meetingCaptionsService),
    ({ status }) => status === 'active',
  );
  if (isOffline || (!isHeard && !isSeen && !isSharing && !isWrittenDown)) return null;
  const words = liveWords(isHeard, isSeen) ?? (isSharing ? 'bar.liveScreen' : 'bar.liveCaptions');
  return (
    <span className="meetings-live" role="status">
      {isHeard && <Icon name="microphone" size={15} filled title={t('bar.liveMicrophone')} />}
      {isSeen && <Icon name="camera" size={15} filled title={t('bar.liveCamera')} />}
      {isSharing && <Icon name="screen" size={15} filled title={t('bar.liveScreen')} />}
      {isWrittenDown && <Icon name="captions" size={15} filled title={t('bar.liveCaptions')} />}
      {/* The icons have said it to those who listen. */}
      <span aria-hidden="true">{t(words)}</span>
    </span>
  );
}
