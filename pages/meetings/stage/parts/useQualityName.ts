import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { QualityWord } from '#voice/session/voiceSnapshot.ts';

export function useQualityName(quality: QualityWord): string {
  const { t } = useTranslation('meetings');
  const { t: tVoice } = useTranslation('voice');
  return quality === 'unknown' ? t('stage.qualityUnknown') : tVoice(`call.quality.${quality}`);
}
