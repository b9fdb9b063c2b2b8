import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import type { SharingNoteProps } from '#voice/sharing/sharingNotes.ts';

/** Nothing is recorded unless whoever shows it says so beforehand, or later beside their stream. */
export function RecordingChoice({ isRecorded, onRecordedChange }: SharingNoteProps) {
  const { t } = useTranslation('live');
  return (
    <Checkbox label={t('own.record')} hint={t('own.recordHint')} checked={isRecorded} onChange={onRecordedChange} />
  );
}
