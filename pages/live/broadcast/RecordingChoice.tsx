import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import type { SharingNoteProps } from '#voice/sharing/sharingNotes.ts';
import { clipsService } from '../clips/clipsService.ts';

/**
 * Nothing is recorded unless whoever shows it says so beforehand, or later beside their stream; and only where everybody
 * else is told.
 */
export function RecordingChoice({ isRecorded, onRecordedChange }: SharingNoteProps) {
  const { t } = useTranslation('live');
  const told = useLoaded('told', clipsService.canTellOfRecordings);
  if (told.state !== 'there') return null;
  return (
    <Checkbox label={t('own.record')} hint={t('own.recordHint')} checked={isRecorded} onChange={onRecordedChange} />
  );
}
