import { networkStatusService } from '#core/network/networkStatusService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';

interface ReadIssueProps {
  children: string;
  onRetry(): void;
}

/** Stands above what may be out of date. Without a connection another notice says enough. */
export function ReadIssue({ children, onRetry }: ReadIssueProps) {
  const { t } = useTranslation('messaging');
  const isOffline = useStoreValue(networkStatusService, ({ product }) => product === 'OFFLINE');
  if (isOffline) return null;
  return (
    <Notice tone="warning" icon="warning" action={{ label: t('action.retry'), onSelect: onRetry }}>
      {children}
    </Notice>
  );
}
