import { isMessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Tag, type TagProps } from '#ui/controls/Tag.tsx';
import { writeKey } from '../writeKey.ts';

const tones: Readonly<Record<string, TagProps['tone']>> = {
  active: 'success',
  success: 'success',
  completed: 'success',
  enabled: 'success',
  failed: 'danger',
  error: 'danger',
  denied: 'danger',
  queued: 'warning',
  running: 'warning',
};

/** A state as the backend calls it; one that nobody here knows stands there in its own word. */
export function StatusTag({ status }: { status: string }) {
  const { t } = useTranslation('operations');
  const key = `status.${status}`;
  return (
    <Tag size="m" tone={tones[status]}>
      {isMessageKey('operations', key) ? t(key) : writeKey(status)}
    </Tag>
  );
}
