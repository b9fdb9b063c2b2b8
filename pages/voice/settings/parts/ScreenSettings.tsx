import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../../session/voiceSession.ts';
import { MediaQualityIndicator } from '../../sharing/MediaQualityIndicator.tsx';
import { ScreenShareQualityFields } from '../../sharing/ScreenShareQualityFields.tsx';

/** How a screen is to look that the person shares, and while they do, how it gets across. */
export function ScreenSettings() {
  const { t } = useSettingsTranslation();
  const own = useShellValue(
    shell => shell.use(voiceSession),
    ({ screenShares }) => screenShares.find(({ isLocal }) => isLocal),
  );
  return (
    <section id="voice-settings-screen" aria-labelledby="voice-screen-title">
      <h3 id="voice-screen-title">{t('voice.screenTitle')}</h3>
      {!own && <p>{t('voice.screenShareHint')}</p>}
      <ScreenShareQualityFields active={own !== undefined} />
      {own && <MediaQualityIndicator shareId={own.id} isLocal />}
    </section>
  );
}
