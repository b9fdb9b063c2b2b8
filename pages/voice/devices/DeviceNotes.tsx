import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { type DeviceSentence, nameSentence, outputSentences } from './deviceSentences.ts';
import { voiceDeviceService } from './voiceDeviceService.ts';

/** What has happened to the microphones, or to the speakers, beside the controls that mend it. */
export function DeviceNotes({ of }: { of: 'microphone' | 'speaker' }) {
  const { t } = useTranslation('voice');
  const { error, notice } = useStoreValue(voiceDeviceService, ({ error, notice }) => ({ error, notice }));
  const isShown = (sentence: DeviceSentence | null) =>
    sentence !== null && outputSentences.includes(sentence) === (of === 'speaker');
  if (error && isShown(error)) return <Notice tone="danger">{t(`device.${nameSentence(error)}`)}</Notice>;
  return notice && isShown(notice) && <Notice>{t(`device.${nameSentence(notice)}`)}</Notice>;
}
