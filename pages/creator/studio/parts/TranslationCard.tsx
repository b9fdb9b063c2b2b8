import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { liveCaptionService } from '#live/captions/liveCaptionService.ts';
import { useStreamsOf } from '#live/shares/useStreamsOf.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { readDubVoice } from '../../dubbing/useDubVoice.ts';
import { ReadinessCard } from './ReadinessCard.tsx';

/** Whether the stream is written down right now, and whether it can be heard in other languages. */
export function TranslationCard() {
  const { t, locale } = useTranslation('publisher');
  const { navigation, userId } = useShell();
  const [own] = useStreamsOf({ broadcaster_user_id: userId }).shares;
  const captions = useLoaded(own?.id, signal =>
    liveCaptionService.request(
      { action: 'status', sessionId: own!.id, userId, targetLanguage: locale, listen: false },
      signal,
    ),
  );
  const voice = useLoaded(userId, signal => readDubVoice(userId, signal));
  const isWritten = captions.state === 'there' && ['starting', 'active'].includes(captions.data.status);
  const canBeDubbed = voice.state === 'there' && voice.data.enabled;
  const isReady = canBeDubbed && voice.data.status === 'ready';
  const dubbing = canBeDubbed ? t(isReady ? 'ready.yes' : 'ready.no') : t('ready.unavailable');
  return (
    <ReadinessCard
      title={t('translation.title')}
      rows={[
        { label: t('translation.captions'), isDone: isWritten, state: t(isWritten ? 'devices.on' : 'devices.off') },
        { label: t('studio.dubbing'), isDone: isReady, state: voice.state === 'waiting' ? '…' : dubbing },
      ]}
      verb={t('translation.setUp')}
      onAct={() => void navigation.open({ view: 'creatorStudio', section: 'dubbing' })}
    />
  );
}
