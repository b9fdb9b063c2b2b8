import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { directConversations } from '../conversations/directConversations.ts';
import { directMessages } from '../messages/directMessages.ts';

/** Says that messages wait for a connection. Where something couldn't be read without one, that is said in its place. */
export function OfflineNotice({ openId = '' }: { openId: string | undefined }) {
  const { t } = useTranslation('messaging');
  const { use } = useShell();
  const isOffline = useStoreValue(networkStatusService, ({ product }) => product === 'OFFLINE');
  const isListLost = useStoreValue(use(directConversations).reading) === 'failed';
  const isTalkLost = useStoreValue(use(directMessages).of(openId), ({ status }) => status === 'failed');
  if (!isOffline || isListLost || isTalkLost) return null;
  return (
    <Notice tone="warning" icon="wifiOff">
      {t('redesign.offline')}
    </Notice>
  );
}
