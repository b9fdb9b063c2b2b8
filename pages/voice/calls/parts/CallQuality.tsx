import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { voiceSession } from '../../session/voiceSession.ts';

/** Says that the others may be hard to hear, and whose connection is to blame. A good one needs no words. */
export function CallQuality() {
  const { t } = useTranslation('voice');
  const poor = useShellValue(
    ({ use }) => use(voiceSession),
    ({ participants }) => participants.find(({ connectionQuality }) => connectionQuality === 'poor'),
  );
  if (!poor) return null;
  const words = t('call.poor', { name: poor.isLocal ? t('room.you') : poor.name });
  return <Icon name="wifiOff" size={15} title={words} />;
}
