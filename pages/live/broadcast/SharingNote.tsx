import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';

/** Said before a screen is shared, so that nobody is watched without knowing. */
export function SharingNote() {
  const { t } = useTranslation('live');
  const { t: tVoice } = useTranslation('voice');
  const channel = useShellValue(
    shell => shell.use(voiceSession),
    ({ roomContext }) => roomContext?.channelName,
  );
  return <Notice icon="eye">{t('own.beforehand', { channel: channel ?? tVoice('bar.channelFallback') })}</Notice>;
}
