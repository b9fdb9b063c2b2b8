import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { lentRoom } from './callFeature.ts';

/** Said before a screen is shared, as in the main window, so that nobody is watched without knowing. */
export function LentSharingNote() {
  const { t } = useTranslation('live');
  const standing = useStoreValue(useShell().use(lentRoom));
  const room = standing.status === 'there' ? standing.state : null;
  return room?.isStreamed && <Notice icon="eye">{t('own.beforehand', { channel: room.name })}</Notice>;
}
